#include "home/DogHome.h"

#include "core/BoundingBoxComponent.h"
#include "core/CheatEngine.h"
#include "core/ObjectRegistration.h"
#include "dog/registry/DogRegistration.h"
#include "home/BuildObjectInfo.h"
#include "home/ConstructionManager.h"
#include "home/RoomBase.h"
#include "player/InventoryItem.h"

COMPONENT(DogHome)

static Ref<ConstructionManager> Construction() {
  return ObjectRegistration::registryRef->GetGlobalComponent<ConstructionManager>(GlobalObject::CONSTRUCTION_MANAGER,
                                                                                  true);
}

static std::vector<Ref<Object>> Rooms() {
  const auto construction = Construction();
  return construction ? construction->GetAllRooms() : std::vector<Ref<Object>>();
}

static Ref<Object> RoomOf(uint64_t uid) {
  const auto construction = Construction();
  return construction ? construction->GetObjectForUID(uid) : nullptr;
}

Ref<Object> DogHome::GetTargetRoom() const {
  const auto rooms = Rooms();
  return rooms.empty() ? nullptr : rooms[0];
}

Vector3 DogHome::GetPosForRoom(std::optional<uint64_t> roomUID, Ref<Object> room) const {
  if (!room) room = RoomOf(roomUID.value_or(0));
  return room ? room->Position() : Vector3();
}

Ref<RoomBase> DogHome::GetRoomForUID(uint64_t uid) const {
  const Ref<Object> room = RoomOf(uid);
  return room ? room->Get<RoomBase>() : nullptr;
}

Ref<BoundingBoxComponent> DogHome::GetBBCForRoomUID(uint64_t roomUID) const {
  const Ref<Object> room = RoomOf(roomUID);
  return room ? room->Get<BoundingBoxComponent>() : nullptr;
}

bool DogHome::AnyGravModsActive() const {
  const auto construction = Construction();
  return construction && construction->AnyGravModsActive();
}

float DogHome::GetGravModForRoomUID(std::optional<uint64_t> roomUID) const {
  const Ref<RoomBase> room = roomUID ? GetRoomForUID(*roomUID) : nullptr;
  return room ? room->GetGravMod() : 1;
}

std::optional<uint64_t> DogHome::GetRoomUIDForBoundingBox(BoundingBoxComponent& box, bool requireInRoom,
                                                          bool requireIntersectInstead) const {
  std::optional<uint64_t> nearest;
  float least = INFINITY;
  for (const Ref<Object>& room : Rooms()) {
    const auto own = room->Get<BoundingBoxComponent>();
    if (!own) continue;
    const uint64_t uid = room->Get<BuildObjectInfo>()->GetUID();
    if (requireIntersectInstead ? box.CheckBoxIntersect(own) : box.CheckBoxContained(own)) return uid;
    const float distance = (own->GetBoxCenter() - box.GetBoxCenter()).Length();
    if (distance < least) least = distance, nearest = uid;
  }
  return requireInRoom ? std::nullopt : nearest;
}

void DogHome::TrySpawnDog() {
  const auto dogs =
      ObjectRegistration::registryRef->GetGlobalComponent<DogRegistration>(GlobalObject::DOG_REGISTRATION);
  const Ref<Object> room = GetTargetRoom();
  const bool isRandom = CheatEngine::cheatRef && CheatEngine::cheatRef->randomDogGenes;
  if (dogs && room) dogs->RequestNewDog({.pos = GetRoomCenter(room), .randomGenome = isRandom}, true);
}

Ref<Object> DogHome::TrySpawnItem(const InventoryItem* item, Vector3 placementPos, std::optional<uint64_t> expectedRoom,
                                  bool moveToGoodLocation, std::optional<Vector3> customScale,
                                  std::optional<Quaternion> customRotation,
                                  const std::vector<Ref<Object>>& toIgnoreDuringPlacement) {
  const Ref<Object> spawned = item ? object->world.Make(item->itemBlueprint, placementPos) : nullptr;
  if (!spawned) return nullptr;
  spawned->SetRotation(customRotation.value_or(Quaternion()));
  if (customScale) spawned->SetLocalScale(*customScale);
  Ref<BoundingBoxComponent> box = spawned->Get<BoundingBoxComponent>();
  if (!box) box = spawned->Add<BoundingBoxComponent>();
  if (moveToGoodLocation && !box->MoveToGoodLocation(expectedRoom, toIgnoreDuringPlacement))
    Log::Warning("No valid placement position for spawned object: " + item->itemName);
  spawned->name = item->itemName;
  ObjectRegistration::registryRef->AssignID(spawned, item, false);
  return spawned;
}
