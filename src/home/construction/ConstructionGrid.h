#pragma once
#include <array>
#include <optional>
#include <vector>

#include "home/construction/GridCell.h"

/// Which room and which pipe takes up each cell of the home, as seen from the side.
///
/// Absolute coordinates count from the middle of the world, grid-list coordinates from the grid's lower left corner.
/// Where nothing else is said, cells are given in the latter. What lies outside of the grid is never marked.
class ConstructionGrid {
 public:
  static constexpr float gridCellSize = 10.5f;
  static constexpr int gridSizeX = 12, gridSizeY = 8, gridSizeZ = 4;  // half its width and height, all its depth
  static constexpr int width = 2 * gridSizeX, height = 2 * gridSizeY, cellCount = width * height * gridSizeZ;

  // --- places

  /// The last cell whose middle is not beyond the point. For the cell that holds a point, add half a cell to it.
  static GridCell GetCoordsForPos(Vector3 pos);
  static Vector3 GetPosForCoords(GridCell absolute);
  static GridCell GetGridListCoordsForAbsoluteCoords(GridCell cell) { return cell + GridCell{gridSizeX, gridSizeY}; }
  static GridCell GetAbsoluteCoordsForGridListCoords(GridCell cell) { return cell - GridCell{gridSizeX, gridSizeY}; }
  static Vector3 MiddleOf(GridCell cell) { return GetPosForCoords(GetAbsoluteCoordsForGridListCoords(cell)); }
  static bool Holds(GridCell cell);
  static size_t IndexOf(GridCell cell) { return size_t((cell.x * height + cell.y) * gridSizeZ + cell.z); }

  // --- rooms

  /// The cells that cover a room of that half size, and a margin of one on all four sides for the mouths of pipes.
  static GridCell GetDimensionsForRoom(Vector3 half);
  /// The cell that lies `reach` left of and below a room's middle, in front of the grid.
  static GridCell GetStartingCoordsForRoom(Vector3 position, Vector3 reach);
  /// The reach of the cell from which the connectors of a room are counted.
  static Vector3 GetInflatedSizeForRoom(GridCell dimensions);
  /// Where a room stands that is attached to an absolute cell.
  static Vector3 GetRoomPosForCoords(GridCell absolute, GridCell dimensions);

  /// Pipes are not in the way: they find another one.
  bool CanPlaceRoom(const RoomFootprint& footprint) const;
  /// Answers the pipes that run through it, each once.
  std::vector<uint64_t> MarkGridForRoom(const RoomFootprint& footprint, uint64_t roomID);
  void ClearGridForRoom(const RoomFootprint& footprint);
  std::optional<uint64_t> RoomAt(GridCell cell) const { return Holds(cell) ? grid[IndexOf(cell)] : std::nullopt; }

  // --- pipes

  void MarkGridForPipePath(const std::vector<GridCell>& pipePath, uint64_t pipeID);
  /// Leaves alone what another pipe has taken over since.
  void ClearGridForPipePath(const std::vector<GridCell>& pipePath, uint64_t pipeID);
  bool IsFree(GridCell cell) const { return Holds(cell) && !grid[IndexOf(cell)] && !pipeGrid[IndexOf(cell)]; }

  /// The highest coordinates that have ever been marked.
  GridCell UsedBounds() const { return boundMax; }

 private:
  void Widen(GridCell cell);

  std::array<std::optional<uint64_t>, cellCount> grid, pipeGrid;
  GridCell boundMax;
};
