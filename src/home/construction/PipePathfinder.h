#pragma once
#include "home/construction/ConstructionGrid.h"

/// Finds the cells through which a pipe runs from one connector to another.
struct PipePathfinder {
  /// The shortest way through free cells, both ends included; empty when there is none. A flat way is preferred to any
  /// that leads behind other things, and none strays more than a cell from what is built.
  static std::vector<GridCell> GetPipePath(const ConstructionGrid& grid, GridCell start, GridCell end, bool samePen);

 private:
  static std::vector<GridCell> GetPipePathBFS(const ConstructionGrid& grid, GridCell start, GridCell end, bool samePen,
                                              bool isFlat);
};
