#pragma once
#include "engine/scene/Object.h"

/// Bends the Line on its object into a beam between two others, which sways from side to side.
class LevitationParabola : public Component {
 public:
  void SetTransforms(Ref<Object> newT1, Ref<Object> newT2) {
    t1 = newT1;
    t2 = newT2;
  }

  void AfterFrame() override;

 private:
  int linePoints = 100;
  float maxBezierOffset = 0.35f;  // as a share of its length
  float lineSpeedMultiplier = 2;  // radians a second
  FIELDS(linePoints, maxBezierOffset, lineSpeedMultiplier)

  Ref<Object> t1, t2;
  float currentCycleTimer = 0;
};
