// Who and what is inside a den, and how it is thrown out.
#include "home/dens/DogDen.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/digging/InteractibleDogDen.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Limb.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDenInterior.h"

static constexpr float expelLift = 5;

bool DogDen::CanAddOccupant() const {
  const int additional = instantiatedInteriorRef ? instantiatedInteriorRef->GetAdditionalCapacity() : 0;
  return GetNumberOfCurrentOccupants() < maxOccupants + additional;
}

void DogDen::AddOccupant(Ref<Object> dog) {
  const uint64_t dogID = dog->Get<DogAI>()->GetDogID();
  if (std::ranges::count(currentOccupants, dogID))
    return Log::Error("Attempting to double-add dog: " + ObjectUtil::Describe(dog) + " to den!");
  if (!CanAddOccupant()) Log::Warning("Too many dogs in den: " + ObjectUtil::Describe(object));
  currentOccupants.push_back(dogID);
}

void DogDen::RemoveOccupant(uint64_t dogID) {
  if (std::erase(currentOccupants, dogID) == 0)
    Log::Error("Attempting to remove occupant: " + std::to_string(dogID) +
               " from den, but it isn't listed as being inside");
}

bool DogDen::HoldsAnyObject() const {
  return !DenInteriorManager::GetAllContainedObjects(UID(), TagsEnum::ALL, false).empty();
}

Vector3 DogDen::GetMouth() const {
  return object->Get<InteractibleDogDen>()->GetInteractionPoint();
}

void DogDen::ExpelDogs() {
  for (std::vector<uint64_t> left = currentOccupants; !left.empty(); left.pop_back())
    if (const Ref<Object> dog = Global<DogRegistration>()->GetDogFromID(left.back())) ExpelDog(*dog);
  currentOccupants.clear();
}

void DogDen::ExpelDog(Object& dog) {
  dog.Get<DogAI>()->ForceInterruptBehavior();  // its way led through the den, or its feet are pinned in there
  dog.Get<DogDenController>()->ExitDen();
  const Ref<LegController> hub = dog.Get<LegController>();
  if (!Ref<Object>(&dog)) return;
  for (const LegStructure& leg : hub->GetAllLegStructures()) leg.limb->ForceGiveOut();
  for (const Ref<Object>& half : {hub->bodyFront, hub->bodyBack})
    half->Get<Body>()->AddExplosion(dogExpelForce, object->Position(), 0, expelLift);

  DoggyBrain& brain = *dog.Get<DoggyBrain>();
  if (brain.personality.Is(EnergyPersonalityType::LAYABOUT)) brain.UpdateStress(layaboutStressFromExpel);
  if (brain.personality.Is(EnergyPersonalityType::GOOF)) brain.UpdateBoredom(goofBoredomFromExpel);
}

void DogDen::ExpelAllObjects() {
  currentExpelRoutine.Stop();
  currentExpelRoutine = Run(ExpelRoutine());
}

Routine DogDen::ExpelRoutine() {
  const std::vector<Ref<Object>> inside = DenInteriorManager::GetAllContainedObjects(UID(), TagsEnum::ALL, false);
  for (const Ref<Object>& obj : inside) {
    if (obj) ExpelObject(*obj);
    co_await EndOfFrame();
  }
}

void DogDen::ExpelObject(Object& obj) {
  const Ref<Body> first = obj.GetBelow<Body>();
  if (!first)
    return Log::Error("Cannot expel an object: " + ObjectUtil::Describe(&obj) +
                      " from a den because it has no physics.");
  BoundingBoxComponent& box = DenInteriorManager::Teleport(obj, GetMouth() - first->object->Position());
  if (!box.MoveToGoodLocationInRoom(BBC().GetRoomUID(false))) {
    Log::Error("Failed to find a good location for obj: " + ObjectUtil::Describe(&obj) +
               " to be expelled from its current den. Destroying it to prevent issues. Sorry.");
    return obj.Remove();
  }
  for (const Ref<Body>& body : obj.GetAllBelow<Body>()) Blast(*body, objectExpelForce, object->Position(), expelLift);
}
