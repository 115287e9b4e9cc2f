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
  // The neck does most of the work: it winds up low on one side, and whips up to the other as the mouth opens.
  Curve neckCurve{{{0, 0}, {0.3f, -1}, {0.48f, -1}, {0.54f, 1}, {0.66f, 1}, {0.95f, 0}}};
  Vector3 neckTorque{0, 420, -300};
  FIELDS_AND(HeldObjectAct, releaseTime, bodyCurveY, bodyCurveX, neckCurve, neckTorque)

  bool throwFlip = false;
};
