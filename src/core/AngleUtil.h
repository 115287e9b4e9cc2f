#pragma once
#include <cmath>

#include "engine/scene/Object.h"

/// Angles in degrees, as they read: 0 to 360, or beyond.
struct AngleUtil {
  /// a - b by the shorter way round, in -180..180.
  static float AngleSubtract(float a, float b) {
    const float difference = std::fmod(a, 360.f) - std::fmod(b, 360.f);
    return difference > 180 ? difference - 360 : difference < -180 ? difference + 360 : difference;
  }

  /// How far apart two angles in 0..360 are, in 0..180.
  static float GetAngleDiff(float a, float b) {
    const float difference = std::abs(a - b);
    return difference >= 180 ? std::abs(difference - 360) : difference;
  }

  /// The yaw at which a dog, whose head points to -x, faces the point.
  static float GetYFacingAngle(Vector3 point, Vector3 actor) {
    return -std::atan2(actor.z - point.z, actor.x - point.x) * (180 / pi);
  }
};
