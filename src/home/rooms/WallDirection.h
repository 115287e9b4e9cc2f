#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// The side of a room that a wall stands on.
enum class WallDirection { LEFT, RIGHT, UP, DOWN, FRONT, BACK };
