#include "core/developer/extras/DebugMovement.h"

#include "engine/input/Input.h"
#include "engine/physics/Body.h"

COMPONENT(DebugMovement)

void DebugMovement::Created() {
  rb = object->Get<Body>();
}

void DebugMovement::EachStep() {
  const Input& input = object->world.Get<Input>();
  const auto Direction = [&](Key positive, Key negative) {
    return input.IsDown(positive) ? 1.f : input.IsDown(negative) ? -1.f : 0.f;
  };
  if (const float turn = Direction(positiveTorqueKey, negativeTorqueKey)) {
    if (rb) rb->AddTorque(torque * turn);
    else
      object->SetLocalRotation(object->LocalPose().rotation * Quaternion::FromAngles(torque * (turn * StepSeconds())));
  }
  if (const float way = Direction(positiveMovementKey, negativeMovementKey)) {
    if (rb) rb->AddForce(movement * way);
    else object->SetPosition(object->Position() + movement * (way * StepSeconds()));
  }
}
