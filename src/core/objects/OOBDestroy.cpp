#include "core/objects/OOBDestroy.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/scenes/SceneManagerBase.h"

COMPONENT(OOBDestroy)

void OOBDestroy::Created() {
  const auto legs = object->Get<LegController>();
  const auto body = object->GetBelow<Body>();
  referenceTransform = customReferenceTransform ? customReferenceTransform
                       : legs                   ? legs->bodyFront
                       : body                   ? Ref<Object>(body->object)
                                                : Ref<Object>(object);
}

bool OOBDestroy::IsOutside() const {
  const Vector3 p = referenceTransform ? referenceTransform->Position() : object->Position();
  const auto Within = [](float value, float low, float high) { return value > low && value < high; };
  return !(Within(p.x, lowLimit.x, highLimit.x) && Within(p.y, lowLimit.y, highLimit.y) &&
           Within(p.z, lowLimit.z, highLimit.z));
}

void OOBDestroy::EachFrame() {
  if (!canDestroy || !IsOutside()) return;
  if (object->tag != Tags::DOG) return CollectAndRemove();
  const auto manager = GlobalIfAny<SceneManagerBase>();
  const GameMode mode = manager ? manager->currentGameMode : GameMode::TITLE;
  if (mode == GameMode::HOME || mode == GameMode::BREEDING) RespawnDog(mode == GameMode::HOME);
  else object->Remove();
}

void OOBDestroy::CollectAndRemove() {
  const auto registration = object->Get<RegisterTaggedObject>();
  if (!registration || !registration->ReturnsToInventory()) RegisterTaggedObject::ReturnToInventory(*object);
  if (registration) registration->spawnOnDestroy = nullptr;  // it has come back whole
  object->Remove();
}

// --- dogs

void OOBDestroy::RespawnDog(bool homeScene) {
  const auto construction = Global<ConstructionManager>();
  const auto dogs = Global<DogRegistration>();
  const auto rooms = construction ? construction->GetAllRooms() : std::vector<Ref<Object>>();
  if (rooms.empty() || !dogs) return object->Remove();

  const uint64_t id = dogs->GetIDFromDog(object);
  const SaveableDog* record = dogs->GetSaveableDogFromID(id);
  const Ref<Object> savedRoom =
      homeScene && record && record->roomUID ? construction->GetObjectForUID(*record->roomUID) : nullptr;
  const bool belongsHere = ObjectRegistration::IsIDTemporary(id) != homeScene;
  const bool isBack = belongsHere && record && MoveDogBackToCenterOfRoom(savedRoom ? savedRoom : rooms[0]);
  if (!isBack) object->Remove();
}

/// Nothing may pull it back to where it was: neither what it holds, nor the hand or another dog that holds it.
bool OOBDestroy::MoveDogBackToCenterOfRoom(Ref<Object> room) {
  if (const auto mouth = object->Get<MouthController>()) mouth->DropObject();
  const Vector3 movement = DogHome::GetRoomCenter(room) - referenceTransform->Position();
  ObjectConnectionsManager::OnObjectTeleported(object, movement);
  ObjectUtil::AllowPhysics(object, false);
  object->SetPosition(object->Position() + movement);
  ObjectUtil::AllowPhysics(object, true);

  const auto box = object->Get<BoundingBoxComponent>();
  return !box || box->MoveToGoodLocation(room->Get<BuildObjectInfo>()->GetUID());
}
