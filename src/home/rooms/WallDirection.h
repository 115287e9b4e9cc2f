#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// The side of a room that a wall stands on. The front is towards the player.
enum class WallDirection { LEFT, RIGHT, UP, DOWN, FRONT, BACK };

constexpr WallDirection Opposite(WallDirection direction) {
  return WallDirection(int(direction) ^ 1);
}
