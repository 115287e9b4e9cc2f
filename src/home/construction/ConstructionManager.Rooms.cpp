/*
 * Creates, moves and destroys rooms while keeping the room lists, the grid and the pipes in step.
 * New and moved rooms both pass through PlaceRoomAtPos, which marks the grid and answers the pipes
 * that are now covered, so that they can be queued for a new way. Moving begins with LiftRoom and
 * ends with either PlaceLiftedRoom or ReturnLiftedRoom. Destroying may ask the player first, and
 * takes down the pipes before the room.
 */
#include "home/construction/ConstructionManager.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "home/DogHome.h"
#include "home/construction/BuildableObject.h"
#include "home/rooms/RoomBase.h"

// Without a DogHome no room may be added.
bool ConstructionManager::CanPlaceMoreRooms() const {
  const auto home = GlobalIfAny<DogHome>();
  return home && GetNumberOfCreatedRooms() < home->GetNumberOfAllowedPens();
}

/// Where a room stands that was saved at that place. Only a damaged file puts one beside the grid, and then it goes to
/// the nearest free place.
static Vector3 PlaceOnGrid(const ConstructionGrid& grid, RoomBase& room, Vector3 saved) {
  const RoomFootprint footprint = room.GetFootprint();
  bool isInside = std::abs(saved.z) <= grid.gridSizeZ * grid.gridCellSize;
  // Only x and y are tested against the grid. The depth is judged by the line above, which allows
  // 4 * 10.5 = 42 to either side.
  footprint.EachCell([&](GridCell cell) { isInside = isInside && grid.Holds({cell.x, cell.y, 0}); });
  if (isInside) return saved;
  Vector3 nearest = saved;
  float least = INFINITY;
  // Tries all 24 * 16 = 384 absolute cells, x from -12 to 11 and y from -8 to 7.
  for (int x = -grid.gridSizeX; x < grid.gridSizeX; ++x)
    for (int y = -grid.gridSizeY; y < grid.gridSizeY; ++y) {
      const Vector3 place = grid.GetRoomPosForCoords({x, y}, footprint.dimensions);
      const GridCell corner = grid.GetStartingCoordsForRoom(place, room.GetBBC()->GetBoxSize());
      const float distance = (place - saved).Length();
      // The cheap comparison comes first, so the grid is asked only about places that would be
      // nearer. Of two equally near places the first one stays.
      if (distance >= least || !grid.CanPlaceRoom({corner, footprint.dimensions})) continue;
      nearest = place;
      least = distance;
    }
  // If no place is free, this is still the saved one.
  return nearest;
}

Ref<Object> ConstructionManager::CreateNewRoomAtPos(const BuildableObject* buildableObject, Vector3 pos,
                                                    std::optional<uint64_t> existingUID, bool fromLoad) {
  if (!buildableObject || buildableObject->buildCategory != BuildCategory::PEN) return nullptr;
  const Ref<Object> made = object->world.Make(buildableObject->blueprintObject, pos);
  const Ref<RoomBase> room = made->Get<RoomBase>();
  room->associatedBuildableObject = buildableObject;
  if (fromLoad) pos = PlaceOnGrid(grid, *room, pos);
  // The UID must be given before AddRoom, which reads it from the room.
  IndexObject(made, buildableObject, existingUID);
  AddRoom(made);
  QueueForRebuild(PlaceRoomAtPos(*room, pos, true, !fromLoad));
  layoutChanged();
  // Once the last allowed room stands, building ends. Until then the sub-mode stays, so the next
  // room can follow at once.
  if (!fromLoad && subMode == SubMode::NEW_ROOM_BUILDING && !CanPlaceMoreRooms()) SetSubMode(SubMode::STANDARD);
  return made;
}

// Both lists grow and shrink together: GetRoomForUID uses the index of a UID in one as the index
// of its room in the other.
void ConstructionManager::AddRoom(Ref<Object> room) {
  roomList.push_back(room->Get<RoomBase>());
  createdRoomIDs.push_back(roomList.back()->GetUID());
}

std::vector<uint64_t> ConstructionManager::PlaceRoomAtPos(RoomBase& room, Vector3 pos, bool newRoom, bool playSound) {
  room.MovePosition(pos, newRoom);
  if (playSound) PlaySound("build_new_pen");
  RebuildNavigation();
  // The footprint is taken after the move, so that the new cells are marked and not the old ones.
  return grid.MarkGridForRoom(room.GetFootprint(), room.GetUID());
}

// --- moving

void ConstructionManager::LiftRoom(Ref<Object> room, Vector3 parkingPos) {
  if (!room) return Log::Error("Attempting to grab an empty room.");
  if (liftedRoom) return Log::Error("Attempting to grab a room when we're already holding onto one.");
  const Ref<RoomBase> base = room->Get<RoomBase>();
  if (!base) return Log::Error("Attempting to grab an object that isn't a room: " + room->name);
  // Works off the queue while the room still stands on the grid. Later, the cells of its pipes
  // would be counted from the parking place.
  RebuildPipes();
  liftedRoom = room;
  liftedFrom = room->Position();
  // Must happen before the move, as the footprint follows the room.
  grid.ClearGridForRoom(base->GetFootprint());
  // The pipes are only shut. They keep their bodies, paths and marks, so ReturnLiftedRoom can open
  // them again without a search.
  for (const CreatedPipe& pipe : createdPipes)
    if (pipe.EndsIn(base->GetUID())) ShutPipe(pipe);
  base->MovePosition(parkingPos, false);
  PlaySound("build_penGrab");
  layoutChanged();
}

void ConstructionManager::PlaceLiftedRoom(Vector3 pos) {
  if (!liftedRoom) return;
  const Ref<RoomBase> room = std::exchange(liftedRoom, nullptr)->Get<RoomBase>();
  // Two groups need new ways: the pipes the room now covers and those that end in it. One that
  // belongs to both is queued once.
  QueueForRebuild(PlaceRoomAtPos(*room, pos, false, true));
  QueueForRebuild(GetPipeIDsForRoom(room->GetUID()));
  layoutChanged();
}

void ConstructionManager::ReturnLiftedRoom() {
  if (!liftedRoom) return;
  const Ref<RoomBase> room = std::exchange(liftedRoom, nullptr)->Get<RoomBase>();
  PlaceRoomAtPos(*room, liftedFrom, false, true);  // it covers nothing but the mouths of its own pipes
  std::vector<CreatedPipe> reopened = createdPipes;
  std::erase_if(reopened, [&](const CreatedPipe& pipe) { return !pipe.EndsIn(room->GetUID()); });
  for (const CreatedPipe& pipe : reopened) {
    pipe.pipeRef->Activate();
    SetConnectorsOpen(pipe, true);
  }
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->AddPortalsForPipes(reopened);
  PlaySound("build_cancel");
  layoutChanged();
}

// --- destroying

void ConstructionManager::DestroyRoom(Ref<Object> room) {
  // The answer to a warning may come later, so the manager is held by a Ref and tested before use.
  const auto Confirm = [self = Ref(this), room] {
    if (self) self->ConfirmDestroyRoom(room);
  };
  if (!room->Get<RoomBase>()->ShowPreDestructionWarningIfNeeded(Confirm)) Confirm();
}

void ConstructionManager::ConfirmDestroyRoom(Ref<Object> room) {
  if (!room) return;
  const Ref<RoomBase> base = room->Get<RoomBase>();
  // Leaves the lists first, so that destroying the pipes below closes only the connectors of the
  // neighbours.
  std::erase(roomList, base);
  std::erase(createdRoomIDs, base->GetUID());
  // Runs over a list of IDs of its own, because DestroyPipe erases from createdPipes. The pipes go
  // silently, and one sound follows for the whole room.
  for (const uint64_t pipeID : GetPipeIDsForRoom(base->GetUID())) DestroyPipe(pipeID, false);
  grid.ClearGridForRoom(base->GetFootprint());
  const bool hadDogs = base->DestroyInternal();
  room->Deactivate();
  room->Remove();
  RebuildNavigation();
  PlaySound("build_delete");
  if (lastFocusedRoom == room && !roomList.empty()) SetLastFocusedRoom(roomList[0]->object);
  layoutChanged();
  if (hadDogs) notice("GUI/GUI_BUILD_DOGSSTORED");
}
