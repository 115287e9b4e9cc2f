#pragma once
#include "engine/base/Geometry.h"

class ConstructionManager;

/// Where the point that the camera circles may be, so that the home does not leave the picture.
struct FocusRange {
  /// The nearest point that is at most `margin` away from a room or a pipe, or lies between two of them that are side
  /// by side or above each other. Without any it is the point itself.
  static Vector3 Nearest(Vector3 point, Vector3 margin, const ConstructionManager& home);
};
