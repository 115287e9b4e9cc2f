/*
 * Converts between room positions, grid cells and the blocks of cells that objects cover. A
 * GridProperties describes one grid of one room; the free functions need only a footprint or cells
 * and translate between the placement grid and the finer ones. An object is held by its anchor,
 * the cell of its block with the lowest x and y. GetAnchorForMiddle finds that cell from a point,
 * and GetPlacementPositionForGridCell gives the object's position from it.
 */
#include "player/placement/GridProperties.h"

#include "player/inventory/RoomCustomizationObject.h"

float GridProperties::CellSize(GridKind kind) {
  if (kind == GridKind::Plants) return PLANT_GRID_SQUARE_SIZE;
  return kind == GridKind::Puddles ? PUDDLE_GRID_SQUARE_SIZE : GRID_SQUARE_SIZE;
}

/// Saved cells depend on how these very steps round.
static int CellsAlong(float halfRoom, float cellSize) {
  // A margin of 1 is left at both walls. For a half room of 6.2 and a cell of 1, tenth is 1.04,
  // and the result is 10 + 1 = 11; tiny rooms still get one cell.
  const float tenth = (2 * halfRoom - 2) / 10;
  return std::max(int(std::floor(tenth / (cellSize / 10))) + 1, 1);
}

static int CellsPerPlacementCell(GridKind kind) {
  return int(GridProperties::GRID_SQUARE_SIZE / GridProperties::CellSize(kind));
}

// The extent is measured in placement cells for all kinds, so the three grids share one corner
// although their counts differ.
GridProperties::GridProperties(const Box& room, float floorTop, GridKind kind)
    : kind(kind),
      count{CellsAlong(room.half.x, CellSize(kind)), CellsAlong(room.half.z, CellSize(kind))},
      extent{float(CellsAlong(room.half.x, GRID_SQUARE_SIZE)), float(CellsAlong(room.half.z, GRID_SQUARE_SIZE))},
      origin{room.centre.x, floorTop - depthInFloor, room.centre.z} {}

Vector3 GridProperties::GetPositionForGridCell(Cell cell) const {
  const float side = CellSize(kind);
  // Half a side leads to the cell's middle: with side 1 and extent 11, cell 5 lies at 5 + 0.5 -
  // 5.5 = 0 from the origin.
  return {side * float(cell.x) + side / 2 + origin.x - extent.x / 2, origin.y,
          side * float(cell.y) + side / 2 + origin.z - extent.y / 2};
}

Cell GridProperties::GetGridCellForPosition(Vector3 position) const {
  const auto Index = [&](float fromCorner, int cells) {
    // Points beyond either edge end up in the outermost cell.
    return fromCorner > 0 ? int(std::min(fromCorner / CellSize(kind), float(cells - 1))) : 0;
  };
  return {Index(position.x + extent.x / 2 - origin.x, count.x), Index(position.z + extent.y / 2 - origin.z, count.y)};
}

Cell GridProperties::Nearest(Cell cell) const {
  return PushedInside(cell, {1, 1});
}

Cell GridProperties::PushedInside(Cell anchor, Cell size) const {
  // The lower bound is applied last. With 11 cells, a size of 3 moves anchor 10 to 8, while a size
  // of 12 gives 0 and sticks out at the far end.
  return {std::max(std::min(anchor.x, count.x - size.x), 0), std::max(std::min(anchor.y, count.y - size.y), 0)};
}

Vector3 GridProperties::FromAnchorToMiddle(Cell size) const {
  // A whole metre on every grid: that sets plants back by 0.375, which saved gardens rely on.
  return {(float(size.x) * CellSize(kind) - 1) / 2, 0, (float(size.y) * CellSize(kind) - 1) / 2};
}

Cell GridProperties::GetAnchorForMiddle(Vector3 point, const RoomCustomizationObject& entry) const {
  // The block is sized for rotation 0 and scale 1, whatever the object gets later.
  const Cell size = GetGridSizeForFootprintBounds(entry.footprint, 0, 1, kind);
  return PushedInside(GetGridCellForPosition(point - FromAnchorToMiddle(size)), size);
}

Vector3 GridProperties::GetPlacementPositionForGridCell(Cell anchor, const RoomCustomizationObject& entry, int rotation,
                                                        float scale) const {
  const Cell size = GetGridSizeForFootprintBounds(entry.footprint, rotation, scale, kind);
  const Vector2 covered = Vector2{float(size.x), float(size.y)} * CellSize(kind);
  // Rounding up to whole cells leaves a gap in depth. A depth of 2.4 on 3 cells of 1 gives 0.3,
  // which moves the object from the block's middle to its edge along its own z.
  const float slack = ((IsHorizontalRotation(rotation) ? covered.y : covered.x) - entry.footprint.z * scale) / 2;
  const Vector3 own = Vector3{0, entry.footprint.y * scale / 2, slack} - entry.centerOffset * scale;
  // This quarter turn stands for 270 and for any value not named below.
  Vector3 turned{-own.z, own.y, own.x};
  if (rotation == 0) turned = own;
  else if (rotation == 90) turned = {own.z, own.y, -own.x};
  else if (rotation == 180) turned = {-own.x, own.y, -own.z};

  const Vector3 yPosOffset{0, depthInFloor, 0};  // our models have flat feet, which must not sink in
  return GetPositionForGridCell(anchor) + FromAnchorToMiddle(size) + turned + yPosOffset;
}

Cell GetGridSizeForFootprintBounds(Vector3 footprint, int rotation, float scale, GridKind kind) {
  const float side = GridProperties::CellSize(kind);
  // Scale comes before rounding: 2.4 at scale 1 takes 3 cells of 1, and at scale 0.5 it takes 2.
  const Cell size{int(std::ceil(footprint.x * scale / side)), int(std::ceil(footprint.z * scale / side))};
  return IsHorizontalRotation(rotation) ? size : Cell{size.y, size.x};
}

static void AddBlockOfCells(std::vector<Cell>& cells, Cell anchor, Cell size) {
  for (int x = 0; x < size.x; ++x)
    for (int y = 0; y < size.y; ++y) cells.push_back({anchor.x + x, anchor.y + y});
}

std::vector<Cell> GetFootprintGridSquares(Cell anchor, const RoomCustomizationObject& entry, int rotation, float scale,
                                          GridKind kind) {
  std::vector<Cell> cells;
  // A negative anchor covers nothing. The far edges are not checked here, so cells may lie outside
  // the grid; FloorGrid::Set skips those.
  if (anchor.x >= 0 && anchor.y >= 0)
    AddBlockOfCells(cells, anchor, GetGridSizeForFootprintBounds(entry.footprint, rotation, scale, kind));
  return cells;
}

static std::vector<Cell> BlocksUnder(const std::vector<Cell>& placementCells, GridKind kind) {
  const int each = CellsPerPlacementCell(kind);
  std::vector<Cell> cells;
  // Blocks are one cell wider than the placement cell. With 4 fine cells to one, cell 1 covers 4
  // to 8, so neighbours overlap, cells repeat in the list and the last may lie outside the grid.
  for (const Cell cell : placementCells) AddBlockOfCells(cells, {cell.x * each, cell.y * each}, {each + 1, each + 1});
  return cells;
}

std::vector<Cell> GetPlantGridSquaresForPlacementGridSquares(const std::vector<Cell>& cells) {
  return BlocksUnder(cells, GridKind::Plants);
}

std::vector<Cell> GetPuddleGridSquaresForPlacementGridSquares(const std::vector<Cell>& cells) {
  return BlocksUnder(cells, GridKind::Puddles);
}

Cell GetMiddlePlantGridSquare(Cell placementCell) {
  const int each = CellsPerPlacementCell(GridKind::Plants);
  // With 4 to one, placement cell 2 gives 2 * 4 + 2 = 10.
  return {placementCell.x * each + each / 2, placementCell.y * each + each / 2};
}

Cell GetPlacementGridSquareFor(Cell cell, GridKind kind) {
  // Whole division drops the rest, so with 4 to one the cells 8 to 11 all give 2. It also turns -1
  // into 0, so negative cells must be sorted out beforehand.
  return {cell.x / CellsPerPlacementCell(kind), cell.y / CellsPerPlacementCell(kind)};
}
