#pragma once
#include "engine/base/Geometry.h"

/// Angles in degrees.
struct AngleUtil {
  /// From b to a, the shorter way round: -180 to 180.
  static float AngleSubtract(float a, float b);

  /// How far apart two angles from 0 to 360 are, at most 180; and two angles of something that looks the same when it
  /// is turned half round, at most 90.
  static float GetAngleDiff(float a, float b) { return Apart(a, b, 360); }
  static float GetHalfAngleDiff(float a, float b) { return Apart(a, b, 180); }

  /// The same angle from 0 to 360, both included; and from 0 to 180.
  static float GetPositiveBoundAngle(float angle) { return Bound(angle, 360); }
  static float GetPositiveBoundHalfAngle(float angle) { return Bound(angle, 180); }

  /// The heading from the target to the actor, about the vertical axis.
  static float GetYFacingAngle(Vector3 targetPos, Vector3 actorPos);

  /// The angle between two rotations that are given as angles.
  static float GetDistanceFromRotation(Vector3 currentRot, Vector3 targetRot) {
    return AngleBetween(Quaternion::FromAngles(currentRot), Quaternion::FromAngles(targetRot));
  }

 private:
  static float Apart(float a, float b, float turn);
  static float Bound(float angle, float turn);
};
