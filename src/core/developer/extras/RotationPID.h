#pragma once
#include "engine/scene/Component.h"

class Body;

/// Finds the torque that turns something to an angle and holds it there: more the farther it is off, less the faster it
/// gets there.
class SingleAxisPID {
 public:
  explicit SingleAxisPID(float targetAngle = 0) : targetAngle(targetAngle) {}

  float minError = 0.1f;  // degrees; less counts as none
  float pGain = 50, iGain = 0, dGain = 75;

  /// Once in each physics step of that length.
  float GetTorqueFixedUpdate(float newAngle, float maxAcceleration, float stepSeconds);

 private:
  float targetAngle;
  float lastError = 0, integrator = 0;
};

/// Holds its body at a rotation.
class RotationPID : public Component {
 public:
  Vector3 testTarget;  // angles
  float maxAcc = 150;
  FIELDS(testTarget, maxAcc)

  void InitializePID(Vector3 targetRotation);

  void Created() override;
  void EachStep() override;

 private:
  SingleAxisPID xPID, yPID, zPID;
  Ref<Body> selfRigidbody;
};
