#include "home/construction/PipePathfinder.h"

#include <span>

#include "engine/base/Log.h"

std::vector<GridCell> PipePathfinder::GetPipePath(const ConstructionGrid& grid, GridCell start, GridCell end,
                                                  bool samePen) {
  std::vector<GridCell> path = GetPipePathBFS(grid, start, end, samePen, true);
  if (path.empty()) path = GetPipePathBFS(grid, start, end, samePen, false);
  if (path.empty()) Log::Error("No complete path found.");
  return path;
}

std::vector<GridCell> PipePathfinder::GetPipePathBFS(const ConstructionGrid& grid, GridCell start, GridCell end,
                                                     bool samePen, bool isFlat) {
  // Their order decides between ways of equal length.
  static constexpr GridCell steps[] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}};
  if (!grid.Holds(start)) return {};
  const GridCell limit = grid.UsedBounds() + GridCell{1, 1, 1};
  const bool areSideBySide = !samePen && (end == start + steps[0] || end == start + steps[1]);

  std::vector<std::optional<GridCell>> cameFrom(grid.cellCount);
  cameFrom[grid.IndexOf(start)] = start;
  std::vector<GridCell> queue{start};
  for (size_t i = 0; i < queue.size(); ++i) {
    const GridCell cell = queue[i];
    if (cell == end) {
      std::vector<GridCell> path{end};
      while (path.back() != start) path.push_back(*cameFrom[grid.IndexOf(path.back())]);
      return {path.rbegin(), path.rend()};
    }
    const bool goalPosAllowed = cell != start || areSideBySide;
    for (const GridCell step : std::span(steps, isFlat ? 4 : 6)) {
      const GridCell next = cell + step;
      if (!grid.Holds(next) || next.x > limit.x || next.y > limit.y || next.z > limit.z) continue;
      if (cameFrom[grid.IndexOf(next)] || !(grid.IsFree(next) || (goalPosAllowed && next == end))) continue;
      cameFrom[grid.IndexOf(next)] = cell;
      queue.push_back(next);
    }
  }
  return {};
}
