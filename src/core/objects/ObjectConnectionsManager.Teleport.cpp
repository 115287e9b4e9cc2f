#include "core/objects/ObjectConnectionsManager.h"
#include "breeding/cocoon/Cocoon.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/registry/roster/DogRegistration.h"
#include "player/hand/ObjectGrabber.h"

static Ref<Object> Living(uint64_t id) {
  return ObjectRegistration::registryRef->GetObjectForUID(id);
}

/// Calls a method of a component of that object, if there is one.
template <class T>
static void Tell(const Ref<Object>& obj, void (T::*call)()) {
  if (const Ref<T> component = obj ? obj->GetBelow<T>() : nullptr) (*component.*call)();
}

void ObjectConnectionsManager::OnObjectTeleported(Ref<Object> obj, Vector3 movement) {
  std::vector<uint64_t> processed;
  if (ObjectRegistration::registryRef) Teleport(obj, movement, processed);
}

void ObjectConnectionsManager::Teleport(Ref<Object> obj, Vector3 movement, std::vector<uint64_t>& processed) {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  if (!obj || !obj->Get<ObjectID>()) return;
  const uint64_t key = registry->GetUIDForObject(obj);

  const auto hand = Global<ObjectGrabber>();
  if (hand && hand->GetGrabbedObject() == obj) hand->DropObject();
  if (std::ranges::count(processed, key))
    return Log::Error("Attempting to double-process object: " + ObjectUtil::Describe(obj));
  processed.push_back(key);

  if (obj->tag == Tags::DOG) {
    if (const auto turning = obj->Get<TurnInPlace>()) {
      turning->LockPlantedTurnsFromTeleport();
      turning->RequestStop(true);
    }
    Tell(obj, &LegController::UnplantLegs);
    const auto digger = obj->Get<DogDenController>();
    if (digger && digger->IsDigging()) MindLink(*obj).Interrupt();  // its feet are strapped to where it digs
  }
  LetGoOf(key, processed);
  TakeAlong(*obj, key, movement, processed);
}

/// Whatever holds on to the object stays where it is.
void ObjectConnectionsManager::LetGoOf(uint64_t key, const std::vector<uint64_t>& processed) {
  const auto Stays = [&](uint64_t id) { return !std::ranges::count(processed, id); };
  for (uint64_t dog : grabbed.To(key))
    if (Stays(dog)) Tell(Living(dog), &MouthController::DropObject);
  for (uint64_t ghost : consumed.To(key))
    if (Stays(ghost)) Tell(Living(ghost), &GhostEatBehavior::DropEatenObject);
  if (!attached.From(key).empty()) Tell(Living(key), &Cocoon::Disattach);
  for (uint64_t cocoon : attached.To(key)) Tell(Living(cocoon), &Cocoon::Disattach);
}

void ObjectConnectionsManager::TakeAlong(Object& dog, uint64_t key, Vector3 movement,
                                         std::vector<uint64_t>& processed) {
  const auto Take = [&](const Ref<Object>& carried) {
    Teleport(carried, movement, processed);
    carried->SetPosition(carried->Position() + movement);
  };
  const std::vector<uint64_t> held = grabbed.From(key);
  for (size_t i = held.size(); i-- > 0;) {
    if (std::ranges::count(processed, held[i])) continue;
    const Ref<Object> carried = Living(held[i]);
    if (!carried) grabbed.Remove(key, held[i]);
    else if (carried->tag == Tags::DOG) Tell(Ref<Object>(&dog), &MouthController::DropObject);
    else Take(carried);
  }
  for (uint64_t id : consumed.From(key)) {
    if (std::ranges::count(processed, id)) continue;
    const Ref<Object> carried = Living(id);
    if (!carried) {
      consumed.Remove(key, id);
    } else if (carried->tag == Tags::DOG) {
      Log::Error("Somehow ended up in a situation where a dog has consumed another dog. This shouldn't be possible!");
      Tell(Ref<Object>(&dog), &GhostEatBehavior::DropEatenObject);
    } else {
      Take(carried);
    }
  }
}
