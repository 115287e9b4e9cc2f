#pragma once
#include "dog/actions/acts/Act.h"

/// The dog keeps all feet where they are and sways on them: gently, or in a ruckus with all its might.
class TeeterBehavior : public Act {
 public:
  /// Complete at once. Refused by a dog without legs.
  void RequestTeeter(bool ruckus, Callback callback = {});
  void RequestTeeterStop();
  bool IsTeetering() const { return IsRunning(); }

  void EachStep() override;

 private:
  float teeterMultiplier = 4000, headBangTorque = 220;  // N m
  float swayAngle = 20;  // degrees; there the push outwards has faded, or each swing would be wider until it falls
  FIELDS(teeterMultiplier, headBangTorque, swayAngle)

  bool ruckusTeeter = false;
  float time = 0;
};
