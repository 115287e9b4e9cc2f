#include "dog/body/physics/PhysicalAnimationUtil.h"

#include "core/util/AngleUtil.h"
#include "engine/base/Log.h"

static constexpr float leastError = 5, ramp = 80;  // degrees

static float TorqueAbout(float current, float target, float speed, float stiffness) {
  const float error = AngleUtil::AngleSubtract(target, current);
  const float strength = std::clamp((std::abs(error) - leastError) / ramp, 0.f, 1.f);
  return strength * stiffness * error * std::clamp(speed, 0.f, 1.f);
}

Vector3 PhysicalAnimationUtil::GetTorqueForTargetAngle(Vector3 current, Vector3 target, Vector3 speed,
                                                       float stiffness) {
  const auto IsShare = [](float value) { return value >= 0 && value <= 1; };
  if (!IsShare(speed.x) || !IsShare(speed.y) || !IsShare(speed.z))
    Log::Warning("This will not do what you think it will. Please keep restoreSpeed capped between 0 and 1.");
  return {TorqueAbout(current.x, target.x, speed.x, stiffness), TorqueAbout(current.y, target.y, speed.y, stiffness),
          TorqueAbout(current.z, target.z, speed.z, stiffness)};
}
