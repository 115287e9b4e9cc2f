#include "core/developer/extras/RotationPID.h"

#include "core/util/AngleUtil.h"
#include "engine/physics/Body.h"

COMPONENT(RotationPID)

float SingleAxisPID::GetTorqueFixedUpdate(float newAngle, float maxAcceleration, float stepSeconds) {
  float error = AngleUtil::AngleSubtract(targetAngle, newAngle);
  if (std::abs(error) < minError) error = 0;
  integrator += error * stepSeconds;
  const float change = (error - std::exchange(lastError, error)) / stepSeconds;
  return std::clamp(error * pGain + integrator * iGain + change * dGain, -maxAcceleration, maxAcceleration);
}

void RotationPID::InitializePID(Vector3 targetRotation) {
  xPID = SingleAxisPID(targetRotation.x);
  yPID = SingleAxisPID(targetRotation.y);
  zPID = SingleAxisPID(targetRotation.z);
}

void RotationPID::Created() {
  selfRigidbody = object->Get<Body>();
  if (selfRigidbody) maxAcc *= selfRigidbody->mass;
  InitializePID(testTarget);
}

void RotationPID::EachStep() {
  if (!selfRigidbody) return;
  const Vector3 now = object->LocalPose().rotation.Angles();
  const float x = xPID.GetTorqueFixedUpdate(now.x, maxAcc, StepSeconds());
  const float y = yPID.GetTorqueFixedUpdate(now.y, maxAcc, StepSeconds());
  const float z = zPID.GetTorqueFixedUpdate(now.z, maxAcc, StepSeconds());
  selfRigidbody->AddTorque({x, y, z}, Axes::Own);
}
