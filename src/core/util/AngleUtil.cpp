#include "core/util/AngleUtil.h"

float AngleUtil::AngleSubtract(float a, float b) {
  const float difference = std::fmod(a, 360.f) - std::fmod(b, 360.f);
  return difference > 180 ? difference - 360 : difference < -180 ? difference + 360 : difference;
}

float AngleUtil::Apart(float a, float b, float turn) {
  const float difference = std::abs(a - b);
  return difference >= turn / 2 ? std::abs(difference - turn) : difference;
}

float AngleUtil::Bound(float angle, float turn) {
  if (angle >= 0 && angle <= turn) return angle;
  const float rest = std::fmod(angle, turn);
  return rest < 0 ? rest + turn : rest;
}

float AngleUtil::GetYFacingAngle(Vector3 targetPos, Vector3 actorPos) {
  return -std::atan2(actorPos.z - targetPos.z, actorPos.x - targetPos.x) * 57.29578f;
}
