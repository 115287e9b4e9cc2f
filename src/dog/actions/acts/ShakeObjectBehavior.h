#pragma once
#include "dog/actions/acts/HeldObjectAct.h"

/// The dog shakes what it holds from side to side, as if to kill it. It keeps it afterwards.
class ShakeObjectBehavior : public HeldObjectAct {
 public:
  void RequestShake(Ref<Object> target, const Callback& callback = {});
  void RequestStopShaking() { Stop(); }

 private:
  void Swing() override;
  void Relax() override;
  void TurnHead();

  Curve bodyCurveY{{{0, 0}, {0.25f, -10000}, {0.5f, 10000}, {0.6f, 0}}, true};  // one cycle
  int cyclesLow = 3, cyclesHigh = 5;                                            // the high one is never drawn
  float randomTimingOffsetLow = -0.02f, randomTimingOffsetHigh = 0.02f;         // seconds
  Vector3 cycleAngleLeft{0, 0, 90}, cycleAngleRight{0, 0, -90};
  FIELDS_AND(HeldObjectAct, bodyCurveY, cyclesLow, cyclesHigh, randomTimingOffsetLow, randomTimingOffsetHigh,
             cycleAngleLeft, cycleAngleRight)

  int cyclesChosen = 0, headAngleSwitchCount = 0;
  float randomTimingOffset = 0;
};
