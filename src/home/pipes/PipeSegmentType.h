#pragma once
#include "engine/base/Geometry.h"

/// The way through one cell of a pipe, in the order of WallDirection. Forward is towards the player.
enum class PipeSegmentType { Left, Right, Up, Down, Forward, Backward };

/// Zero for a number that is none of them.
constexpr Vector3 DirectionOf(PipeSegmentType type) {
  constexpr Vector3 directions[] = {{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {0, 0, 1}};
  return size_t(type) < std::size(directions) ? directions[int(type)] : Vector3();
}
