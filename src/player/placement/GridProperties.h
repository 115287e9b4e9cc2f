#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "player/placement/Cell.h"

struct RoomCustomizationObject;

/// Where one grid of a floor lies, and the ways between its cells and the world.
struct GridProperties {
  static constexpr float GRID_SQUARE_SIZE = 1, PLANT_GRID_SQUARE_SIZE = 0.25f, PUDDLE_GRID_SQUARE_SIZE = 1;
  static float CellSize(GridKind kind);
  /// Grids lie this far below the top of the floor.
  static constexpr float depthInFloor = 0.09f;

  /// `room` is the box around its walls, `floorTop` the height that things stand on.
  GridProperties(const Box& room, float floorTop, GridKind kind = GridKind::Placement);

  GridKind kind;
  Cell count;      // of its cells
  Vector2 extent;  // of the placement grid, in metres; all three grids begin at its corner
  Vector3 origin;  // the middle of that

  /// The middle of a cell.
  Vector3 GetPositionForGridCell(Cell cell) const;
  /// The cell under a point, or the nearest one.
  Cell GetGridCellForPosition(Vector3 position) const;
  Cell Nearest(Cell cell) const;

  /// The anchor nearest to this one at which a footprint of that size lies inside the grid, if it is small enough.
  Cell PushedInside(Cell anchor, Cell size) const;
  bool IsLargeEnoughFor(Cell size) const { return size.x <= count.x && size.y <= count.y; }

  /// Where the pivot of a thing goes so that it sits on its footprint, with its back against the footprint's back.
  Vector3 GetPlacementPositionForGridCell(Cell anchor, const RoomCustomizationObject& entry, int rotation = 0,
                                          float scale = 1) const;
  /// The anchor at which a thing stands with its middle at a point, or as near to it as the walls allow.
  Cell GetAnchorForMiddle(Vector3 point, const RoomCustomizationObject& entry) const;

 private:
  Vector3 FromAnchorToMiddle(Cell size) const;
};

inline bool IsHorizontalRotation(int rotation) {
  return rotation == 0 || rotation == 180;
}

/// How many cells a thing covers along x and y, turned and scaled like that.
Cell GetGridSizeForFootprintBounds(Vector3 footprint, int rotation, float scale, GridKind kind = GridKind::Placement);
/// Those cells; none for a negative anchor.
std::vector<Cell> GetFootprintGridSquares(Cell anchor, const RoomCustomizationObject& entry, int rotation = 0,
                                          float scale = 1, GridKind kind = GridKind::Placement);

/// What is cleared under furniture: 5 x 5 plant cells and 2 x 2 puddle cells for each of its cells, which is one row
/// more than lies under it. Cells may repeat.
std::vector<Cell> GetPlantGridSquaresForPlacementGridSquares(const std::vector<Cell>& cells);
std::vector<Cell> GetPuddleGridSquaresForPlacementGridSquares(const std::vector<Cell>& cells);
/// The plant cell in the middle of a placement cell.
Cell GetMiddlePlantGridSquare(Cell placementCell);
/// The placement cell in which a cell of any grid lies.
Cell GetPlacementGridSquareFor(Cell cell, GridKind kind);
