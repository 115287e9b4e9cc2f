#pragma once
#include "engine/base/Curve.h"
#include "engine/physics/Body.h"

class LegController;

/// Keeps a standing dog's balance by steps: a foot that has left the ground while the trunk tips is pushed for half a
/// second towards where the dog falls. It sits on the leg, as a part of the leg's template.
class Stabilizer : public Component {
 public:
  /// How much a step pushes about each axis. The sign of z also says which way it goes.
  Vector3 stabilityMultiplier{1, 1, 1};
  float bodyTorqueMultiplier = 1.25f, bodyTorqueMultiplierRuckus = 6;
  FIELDS(stabilityMultiplier, bodyTorqueMultiplier, bodyTorqueMultiplierRuckus)

  bool pauseFootTorque = false;  // set while the dog sits
  Ref<LegController> controllerRef;
  Ref<Object> bodySegment;

  void Initialize();

  /// One physics step of a standing dog: starts a step when it is due.
  void FixedUpdateStabilize(bool xLocked, bool zLocked);

  /// Steps become wild, one leg at a time, and throw the trunk about.
  void RequestRuckus() { isMakingRuckus = true; }
  void RequestRuckusEnd() { isMakingRuckus = false; }

  void EachStep() override;
  void EachFrame() override;

 private:
  void TakeStep(float x, float z);
  Vector3 GetStepTorque();
  void PushBody(Vector3 torque);
  void EndStep();

  Ref<Body> bodyRB;
  Vector3 additionalStabilityMultiplier{1, 1, 1};
  bool isFollowingCurve = false, isMakingRuckus = false;
  bool isLockingBodyStability = false, hasLockedSteps = false;
  float curveTime = 0, groundedTime = 0;
  float timeSinceLastGrounded = 0.1f, timeSinceAnyFootLastGrounded = 0.25f;
};
