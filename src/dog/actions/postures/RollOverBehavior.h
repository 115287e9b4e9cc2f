#pragma once
#include "dog/actions/acts/LimpAct.h"

/// The dog throws itself on its back, to the side where there is room.
class RollOverBehavior : public LimpAct {
 public:
  /// Complete, and over, when it has turned or has given up. Refused between two obstacles.
  void RequestRollOver(Callback callback = {});
  /// Gives the dog its legs back, whether or not it rolls.
  void RequestStandUp();

 private:
  Routine RollOverRoutine(float side);
  void Turn(float torque) const;
  void BarkPerhaps() const;

  float flipOverTorque = 3000;  // N m on either half, at scale 1
  float flipOverTime = 3;       // seconds
  float maxRollSpeed = 200;     // degrees a second; any faster, and it would bowl through the room
  FIELDS_AND(LimpAct, flipOverTorque, flipOverTime, maxRollSpeed)

  Running currentRollOverRoutine;
};
