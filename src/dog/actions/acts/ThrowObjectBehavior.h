#pragma once
#include "dog/actions/acts/HeldObjectAct.h"

/// The dog swings its front half to one side and lets go of what it holds.
class ThrowObjectBehavior : public HeldObjectAct {
 public:
  void RequestThrow(Ref<Object> target, const Callback& callback = {});
  void RequestStopThrowing() { Stop(); }

 private:
  void Swing() override;
  void Relax() override;
  void LetFly();

  float releaseTime = 0.6f;  // seconds into the swing
  Curve bodyCurveY{{{0, 0}, {0.2f, 0}, {0.25f, -10000}, {0.55f, 0}, {0.6f, 0}, {1.5f, 0}}};
  Curve bodyCurveX{{{0, 0}, {0.2f, 0}, {0.25f, -2000}, {0.55f, 0}}};
  FIELDS_AND(HeldObjectAct, releaseTime, bodyCurveY, bodyCurveX)

  bool throwFlip = false;
};
