/*
 * Scores each free cell by how near the obstructions are along the four straight ways, then wipes
 * out scores that are too low or too lonely. CalculateIsolationCells runs both steps on a new grid
 * and leaves the placement grid as it was.
 */
#include "player/placement/Isolation.h"

static constexpr int maxObstructionDist = 5, requiredNeighbors = 2;
static constexpr Cell fourWays[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

float GetIsolationScoreForGridCell(Cell cell, const FloorGrid<int>& placementGrid) {
  if (!placementGrid.IsFree(cell)) return 0;
  int sum = 0;
  for (const Cell way : fourWays)
    for (int distance = 1; distance <= maxObstructionDist; ++distance)
      if (!placementGrid.IsFree({cell.x + way.x * distance, cell.y + way.y * distance})) {
        // An obstruction next to the cell adds 5, one five cells away adds 1. With 5 on one side
        // and 1 on another the score is 6 / 20 = 0.3, which just passes.
        sum += maxObstructionDist - (distance - 1);
        break;
      }
  return float(sum) / (4 * maxObstructionDist);
}

void CullIsolationNodes(FloorGrid<float>& isolationGrid, float minScore) {
  // Wiping out one cell can rob its neighbours of support, so passes repeat until one wipes out
  // nothing more.
  for (bool hasChanged = true; hasChanged;) {
    hasChanged = false;
    isolationGrid.EachCell([&](Cell cell) {
      float& score = isolationGrid[cell];
      if (score < minScore) score = 0;
      if (score == 0) return;
      int neighbors = 0;
      for (const Cell way : fourWays) {
        const Cell next{cell.x + way.x, cell.y + way.y};
        // A way that leads off the grid counts as a sheltered neighbour.
        neighbors += !isolationGrid.Has(next) || isolationGrid[next] >= minScore;
      }
      if (neighbors >= requiredNeighbors) return;
      score = 0;
      hasChanged = true;
    });
  }
}

FloorGrid<float> CalculateIsolationCells(const FloorGrid<int>& placementGrid) {
  FloorGrid<float> scores(placementGrid.Size());
  scores.EachCell([&](Cell cell) { scores[cell] = GetIsolationScoreForGridCell(cell, placementGrid); });
  CullIsolationNodes(scores, minValidIsolationScore);
  return scores;
}
