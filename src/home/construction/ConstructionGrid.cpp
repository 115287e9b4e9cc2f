/*
 * Converts between positions and cells, and records which room and which pipe cover each cell.
 * Rooms and pipes have separate layers, so one cell can hold both. Marking and clearing skip cells
 * outside the grid; only CanPlaceRoom refuses a room that sticks out. Marking also widens the
 * upper bound, and clearing does not shrink it again.
 */
#include "home/construction/ConstructionGrid.h"

GridCell ConstructionGrid::GetCoordsForPos(Vector3 pos) {
  // The half cell matches GetPosForCoords. With cells of size 2, cell 1 has the position 3, and (3
  // - 1) / 2 leads back to 1; 2.9 still belongs to cell 0. Rounding down also holds for negative
  // values.
  const auto Along = [](float value) { return int(std::floor((value - gridCellSize / 2) / gridCellSize)); };
  return {Along(pos.x), Along(pos.y), Along(pos.z)};
}

Vector3 ConstructionGrid::GetPosForCoords(GridCell absolute) {
  return (absolute.ToVector() + Vector3{0.5f, 0.5f, 0.5f}) * gridCellSize;
}

bool ConstructionGrid::Holds(GridCell cell) {
  return cell.x >= 0 && cell.x < width && cell.y >= 0 && cell.y < height && cell.z >= 0 && cell.z < gridSizeZ;
}

void ConstructionGrid::Widen(GridCell cell) {
  boundMax = {std::max(boundMax.x, cell.x), std::max(boundMax.y, cell.y), std::max(boundMax.z, cell.z)};
}

// --- rooms

GridCell ConstructionGrid::GetDimensionsForRoom(Vector3 half) {
  // Takes half the size and rounds up to whole cells. With cells of size 2, a half width of 5
  // covers 5 cells, and the two added make 7. The depth gets none added.
  const auto Cover = [](float value) { return int(std::ceil(2 * value / gridCellSize)); };
  return {Cover(half.x) + 2, Cover(half.y) + 2, Cover(half.z)};
}

GridCell ConstructionGrid::GetStartingCoordsForRoom(Vector3 position, Vector3 reach) {
  return GetGridListCoordsForAbsoluteCoords(GetCoordsForPos({position.x - reach.x, position.y - reach.y, 0}));
}

Vector3 ConstructionGrid::GetInflatedSizeForRoom(GridCell dimensions) {
  return (dimensions - GridCell{4, 3, 0}).ToVector() * gridCellSize;
}

Vector3 ConstructionGrid::GetRoomPosForCoords(GridCell absolute, GridCell dimensions) {
  // A room of even width has its middle between two cells. With cells of size 2, cell 3 gives x =
  // 7 for a width of 7 cells, but 8 for a width of 6. The height is always raised by half a cell.
  return GetPosForCoords(absolute) + Vector3{dimensions.x % 2 == 0 ? gridCellSize / 2 : 0, gridCellSize / 2, 0};
}

bool ConstructionGrid::CanPlaceRoom(const RoomFootprint& footprint) const {
  bool fits = true;
  // The bounds are tested at depth 0, so only width and height count for them. Once a cell fails,
  // the rest are passed over without a test.
  footprint.EachCell([&](GridCell cell) { fits = fits && Holds({cell.x, cell.y, 0}) && !RoomAt(cell); });
  return fits;
}

std::vector<uint64_t> ConstructionGrid::MarkGridForRoom(const RoomFootprint& footprint, uint64_t roomID) {
  std::vector<uint64_t> covered;
  footprint.EachCell([&](GridCell cell) {
    if (!Holds(cell)) return;
    Widen(cell);
    grid[IndexOf(cell)] = roomID;
    // Gathers the pipes that already run through the room, each once: cells with pipes 7, 7 and 9
    // give 7 and 9. Their own marks stay.
    if (const auto pipe = pipeGrid[IndexOf(cell)]; pipe && !std::ranges::count(covered, *pipe))
      covered.push_back(*pipe);
  });
  return covered;
}

void ConstructionGrid::ClearGridForRoom(const RoomFootprint& footprint) {
  footprint.EachCell([&](GridCell cell) {
    if (Holds(cell)) grid[IndexOf(cell)].reset();
  });
}

// --- pipes

void ConstructionGrid::MarkGridForPipePath(const std::vector<GridCell>& pipePath, uint64_t pipeID) {
  for (const GridCell cell : pipePath) {
    if (!Holds(cell)) continue;
    Widen(cell);
    pipeGrid[IndexOf(cell)] = pipeID;
  }
}

// Clears only cells that still carry this pipe's id. If pipe 9 was marked over pipe 7 in a cell,
// clearing pipe 7 leaves that cell to 9.
void ConstructionGrid::ClearGridForPipePath(const std::vector<GridCell>& pipePath, uint64_t pipeID) {
  for (const GridCell cell : pipePath)
    if (Holds(cell) && pipeGrid[IndexOf(cell)] == pipeID) pipeGrid[IndexOf(cell)].reset();
}
