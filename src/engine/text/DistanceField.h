#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"

/// A picture that tells for each pixel how far it is from the edge of a shape: 127.5 on the edge, more inside. Drawn
/// with a threshold it stays sharp at any size.
struct DistanceField {
  static constexpr int reach = 6;  // pixels: the room around the shape, and how far off the edge distances are told

  /// A straight piece of a shape's outline, in pixels, y upwards.
  struct Edge {
    Vector2 from, to;
  };

  int width = 0, height = 0;
  Vector2 low;                  // its lower left corner, where the edges have theirs
  std::vector<uint8_t> pixels;  // lowest row first

  /// `thicken` pushes the edge outwards by that many pixels, which rounds the corners. The outline must be closed and
  /// must not cross itself.
  static DistanceField Of(const std::vector<Edge>& outline, float thicken);
};
