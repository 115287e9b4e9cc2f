// The grids of a room, and what fits on them.
#include "player/placement/ObjectPlacementManager.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/Isolation.h"

// Worked out anew from the room's current box at each call. The floor height is the top of the
// floor's collider; without a floor or a collider it is taken as one wall thickness, 1, above the
// bottom of the box.
GridProperties ObjectPlacementManager::GetGridProperties(RoomBase& room, GridKind kind) {
  const Box& box = room.GetBBC()->CurrentBox();
  const Ref<WallBase> floor = room.GetWallForDirection(WallDirection::DOWN);
  const Ref<BoxCollider> boards = floor ? floor->object->GetBelow<BoxCollider>() : nullptr;
  const float wallThickness = 1;
  return {box, boards ? boards->Bounds().High().y : box.Low().y + wallThickness, kind};
}

// A grid that has its shape is left alone, so whatever is marked on it survives repeated calls.
template <class Value>
static void ShapeOnce(FloorGrid<Value>& grid, RoomBase& room, GridKind kind) {
  if (!grid.IsShaped()) grid = FloorGrid<Value>(ObjectPlacementManager::GetGridProperties(room, kind).count);
}

void ObjectPlacementManager::InitializeGrids(RoomBase& room) {
  ShapeOnce(room.groundPlacementGrid, room, GridKind::Placement);
  ShapeOnce(room.plantGrid, room, GridKind::Plants);
  ShapeOnce(room.puddleGrid, room, GridKind::Puddles);
  // Comes last, because the scores are read from the placement grid, which must have its shape by
  // then.
  if (!room.groundIsolationGrid.IsShaped())
    room.UpdateGroundIsolationGrid(CalculateIsolationCells(room.groundPlacementGrid));
}

Cell ObjectPlacementManager::GetGridSquareForPositionAndRoom(Vector3 position, RoomBase& room, GridKind kind) {
  return GetGridProperties(room, kind).GetGridCellForPosition(position);
}

Vector3 ObjectPlacementManager::GetCenterPositionForGridCellAndRoom(Cell cell, RoomBase& room) {
  return GetGridProperties(room).GetPositionForGridCell(cell);
}

// The one path by which MarkGrid and ClearGrid change the placement grid. The scores and the
// navmesh follow from that grid, so they are renewed after the cells are written. Each call does
// this work once for the whole list, so pass all cells of a thing together.
static void SetPlacementCells(const std::vector<Cell>& cells, RoomBase& room, int value) {
  ObjectPlacementManager::InitializeGrids(room);
  room.groundPlacementGrid.Set(cells, value);
  room.UpdateGroundIsolationGrid(CalculateIsolationCells(room.groundPlacementGrid));
  // There may be no navmesh helper; the grid and the scores are kept up to date all the same.
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->Rebuild();
}

void ObjectPlacementManager::MarkGrid(const std::vector<Cell>& cells, RoomBase& room) {
  SetPlacementCells(cells, room, 1);
}

void ObjectPlacementManager::ClearGrid(const std::vector<Cell>& cells, RoomBase& room) {
  SetPlacementCells(cells, room, 0);
}

bool ObjectPlacementManager::CanObjectBePlacedOnGrid(RoomBase& room, const Entry& entry, Cell cell, int rotation,
                                                     float scale) {
  InitializeGrids(room);
  const auto IsFree = [&](Cell covered) { return room.groundPlacementGrid.IsFree(covered); };
  // The anchor is tested on its own because a negative one yields an empty footprint, and all_of
  // is true for an empty list. Without this test such an anchor would seem to fit.
  return room.groundPlacementGrid.Has(cell) &&
         std::ranges::all_of(GetFootprintGridSquares(cell, entry, rotation, scale), IsFree);
}

/// Neither one of its kind nor furniture may be there.
static bool FitsOnFineGrid(RoomBase& room, const RoomCustomizationObject& entry, Cell cell, GridKind kind) {
  ObjectPlacementManager::InitializeGrids(room);
  const auto& grid = kind == GridKind::Plants ? room.plantGrid : room.puddleGrid;
  const auto IsFree = [&](Cell covered) {
    // Each fine cell is checked twice: on its own grid, and on the placement grid at the cell
    // around it. Plant cells measure 0.25 m, so plant cell x = 6 begins at 1.5 m and lies in
    // placement cell x = 1.
    return grid.IsFree(covered) && room.groundPlacementGrid.IsFree(GetPlacementGridSquareFor(covered, kind));
  };
  // The footprint is taken unturned and at scale 1, just as PlaceOnFineGrid leaves the rotation
  // and scale of its records at their defaults.
  return grid.Has(cell) && std::ranges::all_of(GetFootprintGridSquares(cell, entry, 0, 1, kind), IsFree);
}

bool ObjectPlacementManager::CanPlacePlant(RoomBase& room, const Entry& entry, Cell plantCell) {
  return FitsOnFineGrid(room, entry, plantCell, GridKind::Plants);
}

bool ObjectPlacementManager::CanPlacePuddle(RoomBase& room, const Entry& entry, Cell puddleCell) {
  return FitsOnFineGrid(room, entry, puddleCell, GridKind::Puddles);
}

// Two questions in turn: whether the grid is free under the whole footprint, and whether the room
// would reserve each of those tiles. One refusal is enough for an empty result.
std::optional<Vector3> ObjectPlacementManager::CanReserveSpaceForObject(RoomBase& room, const Entry& entry, Cell cell,
                                                                        int rotation, float scale) {
  if (!CanObjectBePlacedOnGrid(room, entry, cell, rotation, scale)) return std::nullopt;
  for (const Cell covered : GetFootprintGridSquares(cell, entry, rotation, scale))
    if (!room.CanReserveTileForPlacement(covered)) return std::nullopt;
  return GetGridProperties(room).GetPlacementPositionForGridCell(cell, entry, rotation, scale);
}

// Everything is checked before the first tile is reserved, so a refusal leaves no half-reserved
// footprint behind. The placement grid itself is not marked here; that happens when the thing is
// placed.
std::optional<Vector3> ObjectPlacementManager::ReserveSpaceForObject(uint64_t dogID, RoomBase& room, const Entry& entry,
                                                                     Cell cell, int rotation, float scale) {
  const std::optional<Vector3> position = CanReserveSpaceForObject(room, entry, cell, rotation, scale);
  if (position)
    for (const Cell covered : GetFootprintGridSquares(cell, entry, rotation, scale))
      room.ReserveTileForPlacement(covered, dogID);
  return position;
}
