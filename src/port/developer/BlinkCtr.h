#pragma once
#include "engine/scene/Object.h"

/// Three lights flash one after the other, and again after a rest.
class BlinkCtr : public Component {
 public:
  float wTime = 1;                     // seconds of rest
  Ref<Object> Blink1, Blink2, Blink3;  // any may be missing
  FIELDS(wTime, Blink1, Blink2, Blink3)

  void Enabled() override { blinking = Run(BlinkRoutine()); }
  void Disabled() override { blinking.Stop(); }

 private:
  Routine BlinkRoutine();

  Running blinking;
};
