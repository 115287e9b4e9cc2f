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
  void BangHeads() const;
  void Sway() const;
  void TorqueTrunk(Object& half, Vector3 torque) const;

  float teeterMultiplier = 4000, headBangTorque = 220;  // N m; a tenth of the first in the slow dance
  float legSwayTorque = 300, headLeanTorque = 300;      // N m
  FIELDS(teeterMultiplier, headBangTorque, legSwayTorque, headLeanTorque)

  bool ruckusTeeter = false;
  float time = 0;
};
