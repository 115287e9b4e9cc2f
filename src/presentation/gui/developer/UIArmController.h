#pragma once
#include "engine/scene/Component.h"

/// Turns its body while an arrow key is held: the right one in, the left one out.
class UIArmController : public Component {
 public:
  float inTorque = -100, outTorque = 200;
  Vector3 baseTorque{0, 0, 1};  // the axis, as the body sees it
  FIELDS(inTorque, outTorque, baseTorque)

  void EachStep() override;
};
