/*
 * Casts one ray of two metres from the front body along its own z axis, so the sides turn with the
 * dog: -z is its left and +z its right.
 */
#include "dog/body/developer/SideSight.h"

#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"

static bool IsObscured(const Object& chest, float side) {
  static constexpr float bodyObstructionCheckDist = 2;  // metres
  const Vector3 way = chest.Rotation() * Vector3{0, 0, side};
  return RaycastUtil::StageRaycast(chest.world, chest.Position(), way, bodyObstructionCheckDist).has_value();
}

bool SideSight::IsLeftFrontObscured(const LegController& hub) {
  return IsObscured(*hub.bodyFront, -1);
}

bool SideSight::IsRightFrontObscured(const LegController& hub) {
  return IsObscured(*hub.bodyFront, 1);
}
