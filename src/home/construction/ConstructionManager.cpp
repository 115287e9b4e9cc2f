/*
 * Hands out the UIDs of everything built and answers questions about rooms, pipes and what is
 * inside them. Rooms are looked up through createdRoomIDs, which runs parallel to roomList, and
 * pipes through createdPipes. Questions about a dog or an object first find the UID of its room by
 * its bounding box, then ask whether a way leads from one room to the other. Something that is in
 * no room is connected to nothing.
 */
#include "home/construction/ConstructionManager.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "engine/sound/Sound.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/BuildableManager.h"
#include "home/construction/RoomPathfinder.h"
#include "home/rooms/RoomBase.h"

COMPONENT(BuildObjectInfo)
COMPONENT(ConstructionManager)

void ConstructionManager::PrepareForTravel() {
  for (const Ref<Object>& room : GetAllRooms()) room->Get<RoomBase>()->PrepareForTravel();
}

void ConstructionManager::PlaySound(const char* id) const {
  object->world.Get<Sound>().Play(id);
}

void ConstructionManager::RebuildNavigation() const {
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->Rebuild();
}

// --- what is built

uint64_t ConstructionManager::IndexObject(Ref<Object> newBuildObject, const BuildableObject* entry,
                                          std::optional<uint64_t> existingUID) {
  const auto info = newBuildObject->Add<BuildObjectInfo>();
  info->resourceString = BuildableManager::GetPathForObject(entry);
  // A given UID leaves the counter as it is. LoadBuildObjects has already raised it where needed,
  // so later objects do not get the same number.
  info->SetUID(existingUID ? *existingUID : IDCounter++);
  return info->GetUID();
}

// Rooms whose object is gone are left out, so the answer can be shorter than roomList.
std::vector<Ref<Object>> ConstructionManager::GetAllRooms() const {
  std::vector<Ref<Object>> all;
  for (const Ref<RoomBase>& room : roomList)
    if (room) all.push_back(room->object);
  return all;
}

// Gives nothing for a null object, for one without a bounding box and for one that is in no room.
static std::optional<uint64_t> RoomUIDOf(Ref<Object> obj) {
  const Ref<BoundingBoxComponent> box = obj ? obj->Get<BoundingBoxComponent>() : nullptr;
  return box ? box->GetRoomUID(false) : std::nullopt;
}

std::vector<Ref<Object>> ConstructionManager::GetAllRoomsWithDogs() const {
  const std::vector<Ref<Object>> dogs = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::DOG);
  std::vector<Ref<Object>> found;
  // The outer loop runs over the rooms, so a room with three dogs is listed once, and the order is
  // that of the room list.
  for (const uint64_t uid : createdRoomIDs)
    if (std::ranges::any_of(dogs, [&](const Ref<Object>& dog) { return RoomUIDOf(dog) == uid; }))
      found.push_back(GetObjectForUID(uid));
  return found;
}

Ref<RoomBase> ConstructionManager::GetRoomForUID(uint64_t uid) const {
  const auto found = std::ranges::find(createdRoomIDs, uid);
  // A UID found at index 2 belongs to the room at index 2 of roomList. This holds only as long as
  // both lists are changed together.
  return found != createdRoomIDs.end() ? roomList[found - createdRoomIDs.begin()] : nullptr;
}

// Rooms and pipes draw their UIDs from the same counter, so one number is enough to find either.
// Loading uses this to notice a UID that is already taken.
Ref<Object> ConstructionManager::GetObjectForUID(uint64_t uid) const {
  if (const Ref<RoomBase> room = GetRoomForUID(uid)) return room->object;
  const auto pipe = std::ranges::find(createdPipes, uid, &CreatedPipe::UID);
  return pipe != createdPipes.end() ? pipe->pipeRef : nullptr;
}

Ref<BoundingBoxComponent> ConstructionManager::GetObjectBBCForUID(uint64_t uid) const {
  const Ref<RoomBase> room = GetRoomForUID(uid);
  return room ? room->GetBBC() : nullptr;
}

// If boxes overlap, the room that comes first in the list wins.
std::optional<uint64_t> ConstructionManager::GetRoomUIDForPosition(Vector3 pos) const {
  for (const Ref<RoomBase>& room : roomList)
    if (room && room->GetBBC()->IsPointInsideBox(pos)) return room->GetUID();
  return std::nullopt;
}

// Looks at the root of the object, so whatever hangs below a room, such as a wall, counts as well.
bool ConstructionManager::IsRoom(Ref<Object> obj) {
  return obj && obj->Root().Get<RoomBase>();
}

bool ConstructionManager::AnyGravModsActive() {
  const uint64_t frame = object->world.clock.frameNumber;
  // Only the first call in a frame goes through the rooms. Later calls get the same answer, even
  // if a room has changed in the meantime.
  if (std::exchange(lastGravboostCheckUpdateTime, frame) != frame)
    gravboostCheckCachedVal =
        std::ranges::any_of(roomList, [](const Ref<RoomBase>& room) { return room && room->IsGravModActive(); });
  return gravboostCheckCachedVal;
}

// --- the ways between rooms

std::vector<uint64_t> ConstructionManager::GetAllAttachedRooms(uint64_t roomID) const {
  // A pipe does not lead out of a room through its UP wall, so being attached can hold in one
  // direction only. If a pipe joins another wall of room 1 to the UP wall of room 2, then 2 is
  // attached to 1, but 1 is not attached to 2.
  const auto LeadsOut = [&](const PipeEnd& end) { return end.roomID == roomID && end.wall != WallDirection::UP; };
  std::vector<uint64_t> attached;
  for (const CreatedPipe& pipe : createdPipes) {
    // The room's own ID stands for no way out. A pipe with both ends in the same room gives it
    // too, and is dropped by the next line.
    const uint64_t other = LeadsOut(pipe.start) ? pipe.end.roomID : LeadsOut(pipe.end) ? pipe.start.roomID : roomID;
    if (other != roomID && !std::ranges::count(attached, other)) attached.push_back(other);
  }
  return attached;
}

std::vector<uint64_t> ConstructionManager::GetPipeIDsForRoom(uint64_t roomID) const {
  std::vector<uint64_t> IDs;
  for (const CreatedPipe& pipe : createdPipes)
    if (pipe.EndsIn(roomID)) IDs.push_back(pipe.UID);
  return IDs;
}

bool ConstructionManager::AreRoomsConnected(uint64_t fromRoomID, uint64_t toRoomID) const {
  // A room is connected to itself without any pipe, so the search is spared.
  return fromRoomID == toRoomID || RoomPathfinder::DoesRoomPathExist(fromRoomID, toRoomID, *this);
}

bool ConstructionManager::IsObjectInConnectedRoom(Ref<Object> obj, uint64_t startingRoomID) const {
  const std::optional<uint64_t> room = RoomUIDOf(obj);
  return room && AreRoomsConnected(startingRoomID, *room);
}

// Asks for a way from the dog's room to the given one, while IsObjectInConnectedRoom asks for one
// from the given room to the object's.
bool ConstructionManager::IsDogInRoomConnectedToRoom(Ref<Object> dog, uint64_t roomID) const {
  const std::optional<uint64_t> room = RoomUIDOf(dog);
  return room && AreRoomsConnected(*room, roomID);
}

bool ConstructionManager::IsDogInRoomConnectedToObject(Ref<Object> dog, Ref<Object> obj) const {
  const std::optional<uint64_t> room = RoomUIDOf(dog);
  return room && IsObjectInConnectedRoom(obj, *room);
}
