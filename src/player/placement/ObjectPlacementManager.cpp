// Placing, moving and removing.
#include "player/placement/ObjectPlacementManager.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "engine/scene/World.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/RoomCustomizationObject.h"

using Info = ObjectPlacementManager::Info;

// Returns the current count and then moves it on. The plant flag wins if both are set. As the
// counts are separate, a plant and a puddle can bear the same number, so an id means something
// only together with its kind.
uint64_t ObjectPlacementManager::GetNewPlaceableID(bool isPlant, bool isPuddle) {
  if (isPlant) return placedPlantIDCounter++;
  return isPuddle ? placedPuddleIDCounter++ : placedObjectIDCounter++;
}

// The cells are not stored but worked out from the record each time. Its cell, rotation and scale
// must therefore stay unchanged between marking and clearing, or other cells would be cleared than
// were marked.
static std::vector<Cell> CellsOf(const PlacedObjectInfo& info, GridKind kind = GridKind::Placement) {
  return GetFootprintGridSquares(info.gridPos, *info.customizationRef, info.rotationValue, info.scale, kind);
}

// The rotation is about the vertical axis and the scale is the same along all three. The kind must
// be that of the grid to which the record's cell belongs, as the same numbers mean another spot on
// a finer grid.
static Pose PoseOf(const PlacedObjectInfo& info, RoomBase& room, GridKind kind) {
  const GridProperties grid = ObjectPlacementManager::GetGridProperties(room, kind);
  return {grid.GetPlacementPositionForGridCell(info.gridPos, *info.customizationRef, info.rotationValue, info.scale),
          Quaternion::FromAngles({0, float(info.rotationValue), 0}),
          {info.scale, info.scale, info.scale}};
}

// Works on its own copy of the record and shares it only once the object exists. If nothing could
// be made, the result is null, and neither cells nor room lists have been touched.
static Info MakePlacedObject(RoomBase& room, PlacedObjectInfo info, GridKind kind) {
  ObjectPlacementManager::InitializeGrids(room);
  const Pose pose = PoseOf(info, room, kind);
  info.objectRef = room.object->world.Make(info.customizationRef->blueprintObject, pose.position);
  if (!info.objectRef) return nullptr;
  ObjectUtil::MoveTo(*info.objectRef, pose);
  return std::make_shared<PlacedObjectInfo>(info);
}

// Used for a first placing and for putting down again, so both mark the grid before the room hears
// of the thing.
static void EnterIntoRoom(const Info& info, RoomBase& room, const SaveablePlacedObject* record, bool ignoreDogs) {
  const std::vector<Cell> cells = CellsOf(*info);
  ObjectPlacementManager::MarkGrid(cells, room);
  room.OnObjectPlaced(info, cells, record, ignoreDogs, false, false, false);
}

Info ObjectPlacementManager::PlaceObjectManually(RoomBase& room, const Entry& entry, Cell cell, int rotation,
                                                 bool ignoreDogs, float scale, const SaveablePlacedObject* record) {
  const PlacedObjectInfo wanted{.customizationRef = &entry, .gridPos = cell, .rotationValue = rotation, .scale = scale};
  const Info info = MakePlacedObject(room, wanted, GridKind::Placement);
  if (info) EnterIntoRoom(info, room, record, ignoreDogs);
  return info;
}

static auto& FineGridOf(RoomBase& room, GridKind kind) {
  return kind == GridKind::Plants ? room.plantGrid : room.puddleGrid;
}

static Info PlaceOnFineGrid(RoomBase& room, const RoomCustomizationObject& entry, Cell cell, GridKind kind,
                            const SaveablePlacedObject* record, bool clearExistingPlants) {
  // Only the anchor is brought onto the grid here; the size of the footprint plays no part.
  const Cell inside = ObjectPlacementManager::GetGridProperties(room, kind).Nearest(cell);
  const Info info = MakePlacedObject(room, {.customizationRef = &entry, .gridPos = inside}, kind);
  if (!info) return nullptr;
  const std::vector<Cell> cells = CellsOf(*info, kind);
  const bool isPlant = kind == GridKind::Plants;
  room.OnObjectPlaced(info, cells, record, false, isPlant, !isPlant, clearExistingPlants);
  // The room must be told first: the record has no id until then, and these cells hold the id.
  // PlacementGhost::Covered later finds the thing through it.
  FineGridOf(room, kind).Set(cells, info->objectID);
  return info;
}

Info ObjectPlacementManager::PlacePlant(RoomBase& room, const Entry& entry, Cell plantCell,
                                        const SaveablePlacedObject* record, bool clearExistingPlants) {
  return PlaceOnFineGrid(room, entry, plantCell, GridKind::Plants, record, clearExistingPlants);
}

Info ObjectPlacementManager::PlacePuddle(RoomBase& room, const Entry& entry, Cell puddleCell,
                                         const SaveablePlacedObject* record) {
  return PlaceOnFineGrid(room, entry, puddleCell, GridKind::Puddles, record, false);
}

// The cells are cleared while the record still holds the old place. isLifted then tells
// RemoveObjectManually not to clear them a second time.
void ObjectPlacementManager::LiftObject(const Info& info, RoomBase& room) {
  room.OnObjectRemoved(info, false, false, false, false);
  ClearGrid(CellsOf(*info), room);
  info->isLifted = true;
  // A den needs more: its dogs must leave, and its portal is taken out of the navmesh before the
  // object is hidden.
  if (const auto den = info->objectRef->Get<DogDen>()) {
    den->ExpelDogs();
    if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->RemovePortalForDenUID(info->objectID.value_or(0));
  }
  info->objectRef->Deactivate();
}

// Undoes LiftObject at a new place. The new values go into the record first, since both the pose
// and the marked cells are worked out from it. The object and the record stay the same ones, so
// whoever shares them sees the move.
void ObjectPlacementManager::PutDownObject(const Info& info, RoomBase& room, Cell cell, int rotation, float scale) {
  info->gridPos = cell;
  info->rotationValue = rotation;
  info->scale = scale;
  info->isLifted = false;
  info->objectRef->Activate();
  ObjectUtil::MoveTo(*info->objectRef, PoseOf(*info, room, GridKind::Placement));
  EnterIntoRoom(info, room, nullptr, false);
  if (!info->objectRef->Get<DogDen>()) return;
  // The den stands in its new pose by now, so its interior can turn with it and the portal that
  // lifting took away can be added again.
  DenInteriorManager::TurnWithDen(info->objectRef);
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->AddPortalForDen(info->objectRef);
}

// The pointer is taken by value, so the record lives until the end of the call even if the room
// lets go of its own share. A null record is ignored.
void ObjectPlacementManager::RemoveObjectManually(Info info, RoomBase& room) {
  if (!info) return;
  // Plants are marked on their own grid, with cells of another size, so clearing the placement
  // grid for one would free the wrong cells.
  if (info->customizationRef->objectType == CustomizationType::PLANT)
    return Log::Error("Shouldn't be possible to destroy plants this way.");
  if (!info->isLifted) ClearGrid(CellsOf(*info), room);  // else something new may be there by now
  room.OnObjectRemoved(info, true, false, false, false);
  if (info->objectRef) info->objectRef->Remove();
}

// Frees the cells while the record still tells where they are, then informs the room, then removes
// the object if it still exists. The placement grid, the scores and the navmesh are not touched,
// as placing on a fine grid does not mark them either.
static void RemoveFromFineGrid(const Info& info, RoomBase& room, GridKind kind) {
  FineGridOf(room, kind).Set(CellsOf(*info, kind), std::nullopt);
  room.OnObjectRemoved(info, true, false, kind == GridKind::Plants, kind == GridKind::Puddles);
  if (info->objectRef) info->objectRef->Remove();
}

void ObjectPlacementManager::RemovePlantManually(Info info, RoomBase& room) {
  if (!info) return;
  if (info->customizationRef->objectType != CustomizationType::PLANT)
    return Log::Error("Attempting to call RemovePlant() on something that is not a plant! " +
                      ObjectUtil::Describe(info->objectRef));
  // Made before the removal, because the position is read from the plant itself.
  if (info->objectRef) room.object->world.Make(Template("Particles/plantPruned"), info->objectRef->Position());
  RemoveFromFineGrid(info, room, GridKind::Plants);
}

void ObjectPlacementManager::RemovePuddleManually(Info info, RoomBase& room) {
  if (!info) return;
  if (info->customizationRef->objectType != CustomizationType::PUDDLE)
    return Log::Error("Attempting to call RemovePuddle() on something that is not a puddle! " +
                      ObjectUtil::Describe(info->objectRef));
  RemoveFromFineGrid(info, room, GridKind::Puddles);
}
