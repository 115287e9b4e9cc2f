#include "home/rooms/RoomBase.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "player/placement/ObjectPlacementManager.h"

static float MeanOf(const FloorGrid<float>& grid) {
  float sum = 0;
  grid.EachCell([&](Cell cell) { sum += grid[cell]; });
  return grid.IsShaped() ? sum / float(grid.Size().x * grid.Size().y) : 0;
}

void RoomBase::InitializeDogPositionalGrid() {
  if (dogPositionGrid.IsShaped()) return;
  ObjectPlacementManager::InitializeGrids(*this);
  dogPositionGrid = FloorGrid<float>(groundPlacementGrid.Size());
}

// --- warming and cooling

void RoomBase::ReportDogPositions(BoundingBoxComponent& box) {
  static constexpr float warmingPerCooling = 4;
  InitializeDogPositionalGrid();
  if (!dogPositionGrid.IsShaped()) return;
  const GridProperties floor = ObjectPlacementManager::GetGridProperties(*this);
  const Cell low = floor.GetGridCellForPosition(box.GetBoxCenter() - box.GetBoxSize() * 2);
  const Cell high = floor.GetGridCellForPosition(box.GetBoxCenter() + box.GetBoxSize() * 2);
  if (low == high) return;
  // 1 in the middle of a span, 0 at its ends. One that is too short to have a middle counts in full.
  const auto Nearness = [](int at, int from, int to) {
    const int halfSpan = (to - from) / 2;
    return halfSpan == 0 ? 1 : 1 - float(std::min(std::abs(at - from - halfSpan), halfSpan)) / float(halfSpan);
  };
  const float warming = dogPositionDecayRate * FrameSeconds() * warmingPerCooling;
  for (int x = low.x; x <= high.x; ++x)
    for (int y = low.y; y <= high.y; ++y) {
      float& warmth = dogPositionGrid[{x, y}];
      warmth = std::min(warmth + (Nearness(x, low.x, high.x) + Nearness(y, low.y, high.y)) / 2 * warming, 1.f);
    }
}

void RoomBase::DecayDogPositions() {
  const float cooling = dogPositionDecayRate * FrameSeconds();
  dogPositionGrid.EachCell([&](Cell cell) { dogPositionGrid[cell] = std::max(dogPositionGrid[cell] - cooling, 0.f); });
}

// --- scores

float RoomBase::GetDogScoreForGridSquare(Cell cell) const {
  if (!groundPlacementGrid.Has(cell)) return 0;
  return IsTileReserved(cell) ? 1 : dogPositionGrid.Has(cell) ? dogPositionGrid[cell] : 0;
}

int RoomBase::GetNumberOfDogsInRoom() const {
  return int(std::ranges::count_if(Global<DogRegistration>()->GetAllDogs(), [&](const Ref<Object>& dog) {
    const auto box = dog->Get<BoundingBoxComponent>();
    return box && box->CheckBoxIntersect(GetBBC());
  }));
}

float RoomBase::GetDogTrafficScore() {
  const uint64_t frame = object->world.clock.frameNumber;
  if (std::exchange(lastDogTrafficScoreUpdateFrame, frame) != frame) lastDogTrafficScore = MeanOf(dogPositionGrid);
  return lastDogTrafficScore;
}

float RoomBase::GetIsolationScore() {
  ObjectPlacementManager::InitializeGrids(*this);
  return isolationScore;
}

void RoomBase::UpdateGroundIsolationGrid(FloorGrid<float> grid) {
  groundIsolationGrid = std::move(grid);
  isolationScore = MeanOf(groundIsolationGrid);
}

// --- places

std::vector<Vector3> RoomBase::PointsOf(const FloorGrid<float>& grid, std::vector<float>& weights, auto isWanted) {
  InitializeDogPositionalGrid();
  const GridProperties floor = ObjectPlacementManager::GetGridProperties(*this);
  std::vector<Vector3> points;
  weights.clear();
  grid.EachCell([&](Cell cell) {
    if (!isWanted(cell)) return;
    points.push_back(floor.GetPositionForGridCell(cell));
    weights.push_back(grid[cell]);
  });
  return points;
}

std::vector<Vector3> RoomBase::GetGroundNoTrafficPoints() {
  std::vector<float> zeros;
  return PointsOf(dogPositionGrid, zeros, [&](Cell cell) { return dogPositionGrid[cell] == 0; });
}

std::vector<Vector3> RoomBase::GetGroundHighTrafficPoints(std::vector<float>& weights) {
  return PointsOf(dogPositionGrid, weights, [&](Cell cell) { return dogPositionGrid[cell] > 0; });
}

/// Sheltered, with no open floor beside it, and no dog on it or beside it.
bool RoomBase::IsSecluded(Cell cell) const {
  const Cell neighbours[] = {{cell.x + 1, cell.y}, {cell.x - 1, cell.y}, {cell.x, cell.y - 1}, {cell.x, cell.y + 1}};
  const auto Spoils = [&](Cell other) {
    return GetDogScoreForGridSquare(other) > 0 ||
           (groundPlacementGrid.IsFree(other) && groundIsolationGrid[other] <= 0);
  };
  return groundIsolationGrid[cell] > 0 && !Spoils(cell) && std::ranges::none_of(neighbours, Spoils);
}

std::vector<Vector3> RoomBase::GetGroundIsolationPositions(std::vector<float>& weights) {
  return PointsOf(groundIsolationGrid, weights, [&](Cell cell) { return IsSecluded(cell); });
}
