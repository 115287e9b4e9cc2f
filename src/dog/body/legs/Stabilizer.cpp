#include "dog/body/legs/Stabilizer.h"

#include "core/util/AngleUtil.h"
#include "core/util/CurveUtil.h"
#include "dog/body/hub/LegController.h"
#include "engine/scene/World.h"

COMPONENT(Stabilizer)

static const Curve stabilityCurve{{{0, 30}, {0.25f, 50}, {0.5f, 0}}};
static constexpr float lastGroundedWindow = 0.1f, anyFootLastGroundedWindow = 0.25f;  // seconds
static constexpr float anyFootLastGroundedCancelStepWindow = 0.1f, requiredGroundedTime = 0.25f;
static constexpr float ungroundedMixupLimit = 5, ungroundedMixupMult = 5;
static constexpr float maxGroundedCheckVelocity = 10;
static constexpr float minAngleDiff = 1, maxAngleDiff = 75;  // degrees of tilt that a step can help

void Stabilizer::Initialize() {
  bodyRB = bodySegment->Get<Body>();
}

void Stabilizer::EachFrame() {
  if (!controllerRef || controllerRef->IsDead()) return;
  const float seconds = FrameSeconds();
  timeSinceAnyFootLastGrounded = controllerRef->AnyLegGrounded() ? 0 : timeSinceAnyFootLastGrounded + seconds;
  timeSinceLastGrounded = controllerRef->IsLegGrounded(*object) ? 0 : timeSinceLastGrounded + seconds;
}

static bool IsTilted(float angle) {
  const float tilt = AngleUtil::GetAngleDiff(angle, 0);
  return tilt > minAngleDiff && tilt <= maxAngleDiff;
}

void Stabilizer::FixedUpdateStabilize(bool xLocked, bool zLocked) {
  if (isFollowingCurve || (xLocked && zLocked)) return;
  if (timeSinceAnyFootLastGrounded > anyFootLastGroundedWindow || timeSinceLastGrounded <= lastGroundedWindow) return;
  if (bodyRB->AngularVelocity().Length() > maxGroundedCheckVelocity) return;
  if (bodyRB->Velocity().Length() > maxGroundedCheckVelocity) return;

  const Vector3 now = bodySegment->Rotation().Angles();
  float x = 0, z = 0;
  if (!xLocked && IsTilted(now.x)) {
    x = 1;
    z = 1;
  } else if (!zLocked && IsTilted(now.z)) {
    x = 0.5f;
    z = 1;
  }
  if (AngleUtil::AngleSubtract(now.z, 0) * stabilityMultiplier.z > 0) z = -z;
  if (x != 0 || z != 0) TakeStep(x, z);
}

void Stabilizer::TakeStep(float x, float z) {
  isFollowingCurve = true;
  additionalStabilityMultiplier = {x, 0, z};
  if (!isMakingRuckus) return;
  hasLockedSteps = true;
  controllerRef->LockStabilitySteps();
}

Vector3 Stabilizer::GetStepTorque() {
  Random& random = object->world.random;
  const float push = CurveUtil::EvaluateAverage(stabilityCurve, curveTime, curveTime - StepSeconds());
  float x = push, z = push;
  if (!isMakingRuckus) {
    const Ref<Object> parallel = controllerRef->GetParallelLeg(*object);
    if (parallel && controllerRef->IsLegGrounded(*parallel)) x *= -0.5f;
    // A leg that has hung in the air for long tries anything.
    if (timeSinceLastGrounded > ungroundedMixupLimit && random.Fraction() > 0.01f) {
      z *= ungroundedMixupMult;
      if (random.Fraction() > 0.5f) z = -z;
    }
  }
  const Vector3 own = stabilityMultiplier;
  const Vector3 full{std::copysign(1.f, own.x), 1, std::copysign(1.f, own.z)};
  return Vector3{x, 0, z} * (isMakingRuckus ? full : own) * additionalStabilityMultiplier;
}

void Stabilizer::EachStep() {
  if (!isFollowingCurve || !controllerRef || controllerRef->IsDead()) return;
  const Vector3 torque = GetStepTorque();
  TorqueUse use{.applyLimbCompensation = true, .modifyLegStrength = true, .restoreTension = true};
  if (isMakingRuckus) use.damping = TorqueDamping::AbsoluteLimit;
  controllerRef->TorqueLeg(*object, torque, use);
  if (!pauseFootTorque)
    controllerRef->TorqueBody(*controllerRef->GetFootForLeg(*object), torque,
                              {.applyLimbCompensation = true, .damping = TorqueDamping::AbsoluteLimit});
  PushBody(torque * (isMakingRuckus ? bodyTorqueMultiplierRuckus : bodyTorqueMultiplier));

  const float seconds = StepSeconds();
  groundedTime = controllerRef->IsLegGrounded(*object) ? groundedTime + seconds : 0;
  curveTime += seconds;
  if (curveTime >= stabilityCurve.Length() || groundedTime >= requiredGroundedTime ||
      timeSinceAnyFootLastGrounded > anyFootLastGroundedCancelStepWindow)
    EndStep();
}

/// Only one stepping leg at a time moves the trunk.
void Stabilizer::PushBody(Vector3 torque) {
  if (!controllerRef->IsBodyStabilityLocked()) {
    isLockingBodyStability = true;
    controllerRef->LockBodyStability(torque);
  }
  if (!isLockingBodyStability) return;
  if (isMakingRuckus) {
    controllerRef->TorqueBody(*bodySegment, torque,
                              {.applyLimbCompensation = true, .damping = TorqueDamping::AbsoluteLimit});
  } else {
    controllerRef->StabilizeBody(*controllerRef->bodyFront, 45, 300);
    controllerRef->StabilizeBody(*controllerRef->bodyBack, 45, 300);
  }
}

void Stabilizer::EndStep() {
  curveTime = groundedTime = 0;
  isFollowingCurve = false;
  if (std::exchange(isLockingBodyStability, false)) controllerRef->UnlockBodyStability();
  if (std::exchange(hasLockedSteps, false)) controllerRef->UnlockStabilitySteps();
}
