#pragma once
#include "dog/actions/acts/Act.h"

/// A jolt goes through the dog, and from then on each of its balance steps is wild.
class RuckusBehavior : public Act {
 public:
  /// Complete at once.
  void RequestRuckus(Callback callback = {});
  void RequestRuckusEnd();

  void EachStep() override;

 private:
  float baseTorque = 500, jiggleTorque = 500;  // N m about each axis, and how much more or less
  float startTorqueTime = 0.1f;                // seconds
  FIELDS(baseTorque, jiggleTorque, startTorqueTime)

  float currentTorqueTime = 0;
};
