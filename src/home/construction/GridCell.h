#pragma once
#include "engine/base/Geometry.h"

/// A cell of the construction grid, or a step or a size counted in cells.
struct GridCell {
  int x = 0, y = 0, z = 0;
  FIELDS(x, y, z)

  GridCell operator+(GridCell b) const { return {x + b.x, y + b.y, z + b.z}; }
  GridCell operator-(GridCell b) const { return {x - b.x, y - b.y, z - b.z}; }
  bool operator==(const GridCell&) const = default;
  Vector3 ToVector() const { return {float(x), float(y), float(z)}; }
};

/// The cells that a room takes up, from their lowest corner.
struct RoomFootprint {
  GridCell corner, dimensions;

  void EachCell(auto visit) const {
    for (int x = 0; x < dimensions.x; ++x)
      for (int y = 0; y < dimensions.y; ++y)
        for (int z = 0; z < dimensions.z; ++z) visit(corner + GridCell{x, y, z});
  }
  bool operator==(const RoomFootprint&) const = default;
};
