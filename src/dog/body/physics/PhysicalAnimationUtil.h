#pragma once
#include "engine/base/Geometry.h"

/// How every motion that aims at an orientation becomes a torque.
struct PhysicalAnimationUtil {
  /// A torque that turns a part from its current towards its target angles, about each axis by the share
  /// `restoreSpeed` (0 to 1) of what is missing. It is nothing within 5 degrees of the target and full from 85 on.
  static Vector3 GetTorqueForTargetAngle(Vector3 currentRot, Vector3 targetRot, Vector3 restoreSpeed,
                                         float dampingMultiplier);
};
