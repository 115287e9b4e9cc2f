/*
 * Turns the built home into records and builds it again from them. Saving writes the rooms, the
 * pipes, the records that an earlier load could not build, and the ID counters. Loading picks the
 * saved home or the starting layout, takes over its counters, then builds the rooms before the
 * pipes, since a pipe is held by walls of rooms that must already stand. Pipes name their rooms by
 * UID, so what is loaded keeps the UID it was saved with. Only at the end are the navmesh and the
 * listeners told.
 */
#include "home/construction/ConstructionManager.h"
#include "core/space/NavmeshHelper.h"
#include "core/util/HighestID.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/BuildableManager.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

// --- saving

static void SaveIdentity(const Object& built, SavedBuildObject& saved) {
  const auto info = built.Get<BuildObjectInfo>();
  saved.UID = info->GetUID();
  saved.resourceString = info->resourceString;
  saved.position = built.Position();
}

void ConstructionManager::SaveBuildObjects(SaveableDogHome& savedHome) const {
  for (const Ref<Object>& built : GetAllRooms()) {
    const Ref<RoomBase> room = built->Get<RoomBase>();
    SavedRoom& saved = savedHome.rooms.emplace_back();
    SaveIdentity(*built, saved);
    saved.numberOfDensToBuild = room->GetNumberOfDensToBuild();
    saved.carpetPath = Resources::PathOf(room->GetCurrentCarpet());
    saved.wallpaperPath = Resources::PathOf(room->GetCurrentWallpaper());
    saved.placedPlants = room->GetSaveablePlacedPlants();
    saved.placedPuddles = room->GetSaveablePlacedPuddles();
    saved.placedObjects = room->GetSaveablePlacedObjects();
  }
  for (const CreatedPipe& pipe : createdPipes) {
    SavedPipe& saved = savedHome.pipes.emplace_back();
    SaveIdentity(*pipe.pipeRef, saved);
    saved.roomIDStart = pipe.start.roomID;
    saved.startingWall = pipe.start.wall;
    saved.startingLabel = pipe.start.label;
    saved.roomIDEnd = pipe.end.roomID;
    saved.endingWall = pipe.end.wall;
    saved.endingLabel = pipe.end.label;
    // The way is stored cell by cell, because LoadPipe takes it as it is instead of searching a
    // new one.
    for (const GridCell cell : pipe.pipePath) saved.pipePath.push_back(cell.ToVector());
  }
  // What could not be built goes back into the save, so that saving does not lose it. Before the
  // first load there is no such list.
  if (unread) {
    std::ranges::copy(unread->rooms, std::back_inserter(savedHome.rooms));
    std::ranges::copy(unread->pipes, std::back_inserter(savedHome.pipes));
  }
  savedHome.IDCounter = IDCounter;
  savedHome.placedPlantsIDCounter = ObjectPlacementManager::placedPlantIDCounter;
  savedHome.placedPuddlesIDCounter = ObjectPlacementManager::placedPuddleIDCounter;
  savedHome.placedObjectsIDCounter = ObjectPlacementManager::placedObjectIDCounter;
}

void ConstructionManager::SaveCameraFocus(SaveableDogHome& savedHome) const {
  if (lastFocusedRoom) savedHome.lastFocusedRoomUID = lastFocusedRoom->Get<BuildObjectInfo>()->GetUID();
}

// --- loading

std::optional<SaveableDogHome> ConstructionManager::ReadStartingLayout() const {
  // A file that cannot be read or that holds no main data gives no layout at all, and
  // LoadBuildObjects then builds nothing.
  const std::optional<std::string> bytes = Resources::ReadFile(startingBuildings);
  const std::optional<SaveFile> file = bytes ? FromBinary<SaveFile>(*bytes, startingBuildings) : std::nullopt;
  if (!file || !file->mainData) return std::nullopt;
  const auto scene = GlobalIfAny<SceneManagerBase>();
  if (scene && scene->currentGameMode == GameMode::BREEDING) return file->mainData->dogPenBreedingCenter;
  std::optional<SaveableDogHome> home = file->mainData->dogPenHome;
  // Only the ordinary home has its first room set to one den. The breeding layout is answered
  // above as it was read.
  if (home && !home->rooms.empty()) home->rooms[0].numberOfDensToBuild = 1;
  return home;
}

void ConstructionManager::LoadBuildObjects(const SaveableDogHome* savedHome) {
  std::optional<SaveableDogHome> starting;
  // The starting layout stands in when there is no saved home, or when that home is marked as
  // fresh and has no rooms. A home without rooms that is not marked as fresh stays empty.
  if (!startingBuildings.empty() && (!savedHome || (savedHome->freshHome && savedHome->rooms.empty()))) {
    starting = ReadStartingLayout();
    savedHome = starting ? &*starting : nullptr;
  }
  if (!savedHome) return;
  // A saved counter that is not below highestID starts again at 0. For IDCounter the loop below
  // then lifts it above the UIDs it meets.
  const auto Counter = [](uint64_t saved) { return saved < highestID ? saved : 0; };  // rises with all that is loaded
  IDCounter = Counter(savedHome->IDCounter);
  ObjectPlacementManager::placedPlantIDCounter = Counter(savedHome->placedPlantsIDCounter);
  ObjectPlacementManager::placedPuddleIDCounter = Counter(savedHome->placedPuddlesIDCounter);
  ObjectPlacementManager::placedObjectIDCounter = Counter(savedHome->placedObjectsIDCounter);

  // Starts with an empty list, so records kept from an earlier load are not written twice.
  unread = std::make_shared<SaveableDogHome>();
  const auto LoadAll = [&](const auto& records, auto load, auto& failed, const std::string& kind) {
    for (const auto& saved : records) {
      // Done before the record is tried, so even a record that fails keeps its UID from being
      // given to a new building. With the counter at 5 and a saved UID of 9, the next new object
      // gets 10.
      if (saved.UID < highestID) IDCounter = std::max(IDCounter, saved.UID + 1);
      // A UID that is already taken counts as a failure: of two records with the same one, the
      // first is built and the second is only kept.
      if (!GetObjectForUID(saved.UID) && (this->*load)(saved)) continue;
      Log::Error("The saved " + kind + " " + std::to_string(saved.UID) + " cannot be built. Its record is kept.");
      failed.push_back(saved);
    }
  };
  // The order matters: LoadPipe refuses a pipe whose walls it cannot find.
  LoadAll(savedHome->rooms, &ConstructionManager::LoadRoom, unread->rooms, "room");
  LoadAll(savedHome->pipes, &ConstructionManager::LoadPipe, unread->pipes, "pipe");
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->AddPortalsForPipes(createdPipes);
  layoutChanged();
}

bool ConstructionManager::LoadRoom(const SavedRoom& saved) {
  const auto InReach = [](float value) {
    // This is 24 * 10.5 = 252, so a saved coordinate of 1000 becomes 252. PlaceOnGrid does the
    // finer work afterwards.
    static constexpr float reach = ConstructionGrid::width * ConstructionGrid::gridCellSize;
    return std::clamp(value, -reach, reach);
  };
  const Vector3 place{InReach(saved.position.x), InReach(saved.position.y), InReach(saved.position.z)};
  const BuildableObject* entry = Global<BuildableManager>()->GetObjectForPath(saved.resourceString);
  const Ref<Object> built = CreateNewRoomAtPos(entry, place, saved.UID, true);
  if (!built) return false;
  const Ref<RoomBase> room = built->Get<RoomBase>();
  // A path that leads to nothing, or to an object of the other type, gives null, so a wallpaper is
  // never laid as a carpet.
  const auto Covering = [](const std::string& path, CustomizationType type) {
    const RoomCustomizationObject* found = Global<InventoryManager>()->GetCustomizationObjectForPath(path);
    return found && found->objectType == type ? found : nullptr;
  };
  room->UpdateNumberOfDensToBuild(saved.numberOfDensToBuild);
  room->ApplyCarpet(Covering(saved.carpetPath, CustomizationType::CARPET));
  room->ApplyWallpaper(Covering(saved.wallpaperPath, CustomizationType::WALLPAPER));
  room->LoadSavedPlacedObjects(saved.placedObjects);
  room->LoadSavedPlacedPlants(saved.placedPlants);
  room->LoadSavedPlacedPuddles(saved.placedPuddles);
  return true;
}

// Everything that can fail is tested before MakePipeBody, so a refused record leaves no object, no
// marks on the grid and no open connector behind.
bool ConstructionManager::LoadPipe(const SavedPipe& saved) {
  CreatedPipe pipe{{saved.roomIDStart, saved.startingWall, saved.startingLabel},
                   {saved.roomIDEnd, saved.endingWall, saved.endingLabel}};
  // This must come before GetPipeCell is used below, which takes the room and its wall for
  // granted.
  for (const PipeEnd& end : {pipe.start, pipe.end})
    if (const Ref<WallBase> wall = WallOf(end); !wall || !wall->CanExpand(end.label)) return false;

  // Its way is not searched again, but it must be one.
  for (const Vector3 point : saved.pipePath) {
    // Tested before the cast, as a float beyond the range of int has no defined conversion. The
    // limit is 24 * 16 * 4 = 1536, more than the length of any cell's coordinates.
    if (point.Length() > ConstructionGrid::cellCount) return false;
    const GridCell cell{int(point.x), int(point.y), int(point.z)};
    // Each cell must be one step along one axis from the last. From (3,2,0) to (3,3,0) the length
    // is 1; a diagonal step gives about 1.41 and a repeated cell 0, and both are refused.
    if (!grid.Holds(cell) || (!pipe.pipePath.empty() && (cell - pipe.pipePath.back()).ToVector().Length() != 1))
      return false;
    pipe.pipePath.push_back(cell);
  }
  if (pipe.pipePath.empty()) return false;
  MakePipeBody(pipe, saved.UID);
  createdPipes.push_back(pipe);
  // The game was saved in the one frame between moving a room and finding new ways for its pipes.
  if (pipe.pipePath.front() != GetPipeCell(pipe.start) || pipe.pipePath.back() != GetPipeCell(pipe.end))
    QueueForRebuild({pipe.UID});
  return true;
}

// A UID without a room falls back to the first room of the list. With no rooms at all the focus
// stays as it is.
void ConstructionManager::LoadCameraFocus(uint64_t lastFocusedRoomUID) {
  if (const Ref<RoomBase> room = GetRoomForUID(lastFocusedRoomUID)) FocusRoom(room->object, false);
  else if (!roomList.empty()) FocusRoom(roomList[0]->object, false);
}
