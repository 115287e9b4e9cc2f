#include "dog/body/legs/SmartMotion.h"

#include "core/util/AngleUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/physics/PhysicalAnimationUtil.h"

static constexpr float maxRot = 75;             // degrees a step at full strength
static constexpr float dampingMultiplier = 12;  // N m a degree

bool TimedRotation::Step(LegController& hub, Object& part, Object* yReferenceObj, Vector3 motionMultiplier,
                         float seconds) {
  if (currentTime >= targetRotationTime) return false;
  currentTime += seconds;
  if (numGroundedLegsRequired <= 0 || hub.GetNumberOfGroundedLegs() >= numGroundedLegsRequired)
    Push(hub, part, yReferenceObj, motionMultiplier);
  return currentTime < targetRotationTime;
}

void TimedRotation::Push(LegController& hub, Object& part, Object* yReferenceObj, Vector3 motionMultiplier) const {
  const bool isLimb = yReferenceObj != nullptr;
  const Vector3 now = part.Rotation().Angles();
  const float yaw = isLimb ? yReferenceObj->Rotation().Angles().y : now.y;
  const Vector3 target{considerX ? targetRotation.x : now.x, considerY ? targetRotation.y : yaw,
                       considerZ ? targetRotation.z : now.z};

  const float share = std::min(currentTime / targetRotationTime, 1.f);
  const float largest = maxRot * (isLimb ? hub.GetLimbStrength(part, true) : hub.GetBodyStrength(part, true));
  Vector3 between, speed;
  const auto Plan = [&](float from, float to, float multiplier, float& angle, float& pace) {
    const float turn = share * AngleUtil::AngleSubtract(to, from);
    angle = from + turn;
    pace = (std::abs(turn) > largest ? largest / std::abs(turn) : 1) * multiplier;
  };
  Plan(now.x, target.x, motionMultiplier.x, between.x, speed.x);
  Plan(now.y, target.y, motionMultiplier.y, between.y, speed.y);
  Plan(now.z, target.z, motionMultiplier.z, between.z, speed.z);
  const Vector3 torque = PhysicalAnimationUtil::GetTorqueForTargetAngle(now, between, speed, dampingMultiplier);
  if (isLimb) hub.TorqueLeg(part, torque, {.modifyLegStrength = true, .restoreTension = true});
  else hub.TorqueBody(part, torque, {.modifyLegStrength = true});
}

void SmartMotion::AddKeyframe(float executionTime, Vector3 targetAngle, bool considerX, bool considerY, bool considerZ,
                              int numGroundedLegsRequired) {
  TimedRotation keyframe;
  keyframe.targetRotationTime = executionTime;
  keyframe.targetRotation = targetAngle;
  keyframe.considerX = considerX;
  keyframe.considerY = considerY;
  keyframe.considerZ = considerZ;
  keyframe.numGroundedLegsRequired = numGroundedLegsRequired;
  keyframes.push_back(keyframe);
}

void SmartMotion::StartMotion(MotionFinishedCallback callback, Vector3 multiplier) {
  currentCallback = std::move(callback);
  motionMultiplier = multiplier;
  isPlaying = true;
  const Ref<Joint> joint = isMovingLimb ? object->Get<Joint>() : nullptr;
  if (joint && joint->settings.connected) yReferenceObj = joint->settings.connected->object;
}

void SmartMotion::StopMotion() {
  currentCallback = nullptr;
  Finish();
}

void SmartMotion::Finish() {
  isPlaying = false;
  const MotionFinishedCallback callback = std::exchange(currentCallback, nullptr);
  Remove();
  if (callback) callback();
}

void SmartMotion::EachStep() {
  if (!isPlaying) return;
  if (!associatedController || associatedController->IsDead()) return StopMotion();
  while (currentFrame < keyframes.size()) {
    const size_t playing = currentFrame;
    Object* reference = isMovingLimb ? yReferenceObj.Get() : nullptr;
    if (keyframes[playing].Step(*associatedController, *object, reference, motionMultiplier, StepSeconds())) return;
    ++currentFrame;  // the next one takes its first step at once
  }
  Finish();
}
