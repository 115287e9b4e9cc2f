#pragma once
#include "player/placement/FloorGrid.h"

// How sheltered the cells of a floor are, by walls and by what stands there. Shy dogs look for such places.

inline constexpr float minValidIsolationScore = 0.3f;

/// 1 for a free cell that is boxed in on all four sides, 0 for one in the open and for an occupied one.
float GetIsolationScoreForGridCell(Cell cell, const FloorGrid<int>& placementGrid);
/// Sets to 0 what scores too low, and what has fewer than two sheltered neighbours: a nook must have some room.
void CullIsolationNodes(FloorGrid<float>& isolationGrid, float minScore);
/// All scores, culled.
FloorGrid<float> CalculateIsolationCells(const FloorGrid<int>& placementGrid);
