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

  Curve bodyCurveY{{{0, 0}, {0.25f, -10000}, {0.5f, 10000}, {0.6f, 0}}, true};  // one cycle
  int cyclesLow = 3, cyclesHigh = 5;                                            // the high one is never drawn
  float neckTorque = 420;  // N m; the head goes to and fro twice in a cycle
  FIELDS_AND(HeldObjectAct, bodyCurveY, cyclesLow, cyclesHigh, neckTorque)

  int cyclesChosen = 0;
};
