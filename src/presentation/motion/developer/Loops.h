#pragma once
#include "presentation/motion/Inchworm.h"

/// Grows and shrinks for ever, from factor to factor.
class InchwormScaleLoop : public Component {
 public:
  std::vector<Vector3> scaleValues;  // times its size at the start
  std::vector<float> scaleTimes;     // one for each
  FIELDS(scaleValues, scaleTimes)

  void ContinueLoop();
  /// Stops at the size of the start.
  void ForceCancel();

  void Begin() override;

 private:
  size_t index = 0;
  Inchworm::Segment currentSegment;
  Vector3 startScale;
  Ref<Inchworm> inchworm;
};

/// Turns for ever, from angle to angle, at an even speed.
class ElementRotationLoop : public Component {
 public:
  std::vector<Vector3> rotVals;  // degrees from how it is turned at the start
  std::vector<float> rotTimes;   // one for each
  FIELDS(rotVals, rotTimes)

  /// Turns it back as it was; the loop goes on from there.
  void ForceCancel();

  void Begin() override;
  void EachFrame() override;

 private:
  float loopTime = 0;
  Vector3 targetRot, loopStartRot, startRot;
  size_t index = 0;
};
