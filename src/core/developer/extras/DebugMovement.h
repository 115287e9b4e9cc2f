#pragma once
#include "engine/input/Key.h"
#include "engine/scene/Component.h"

class Body;

/// Turns and pushes its object while keys are held: by torque and force when it has a body, otherwise so many degrees
/// and metres a second.
class DebugMovement : public Component {
 public:
  Vector3 torque, movement;
  Key positiveTorqueKey{}, negativeTorqueKey{}, positiveMovementKey{}, negativeMovementKey{};
  FIELDS(torque, positiveTorqueKey, negativeTorqueKey, movement, positiveMovementKey, negativeMovementKey)

  void Created() override;
  void EachStep() override;

 private:
  Ref<Body> rb;
};
