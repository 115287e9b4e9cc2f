#pragma once
#include "engine/scene/Component.h"

/// The curl of a pair of ears.
class DogEar : public Component {
 public:
  /// Bends both further, from 0 for not at all to 1. Synced ears both bend like the left one.
  void ApplyEarCurlMod(float modLeft, float modRight, bool syncedCurls);

 private:
  Ref<Object> leftEarJoint, rightEarJoint;
  float maxEarBendLeft = -45, maxEarBendRight = -45;  // degrees about the joint's x axis
  FIELDS(leftEarJoint, rightEarJoint, maxEarBendLeft, maxEarBendRight)
};
