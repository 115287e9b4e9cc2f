#pragma once
#include "dog/actions/acts/Act.h"

class SmartMotion;

/// An act that turns parts of the body towards angles, keyframe by keyframe.
class PoseAct : public Act {
 protected:
  /// Yaw never counts. Without angles the part only waits.
  struct Keyframe {
    float seconds;
    std::optional<Vector3> angles;
  };
  /// Plays keyframes on a trunk half or a leg.
  void Move(Object& part, const std::vector<Keyframe>& keyframes);
  bool IsMoving() const;
  void StopMoving();

  Vector3 motionMultiplier{1, 1, 1};
  float bodyRotTime = 0.5f, waitTime = 0.25f, legRotTime = 0.5f, legRotTime2 = 0.1f;  // seconds
  FIELDS(motionMultiplier, bodyRotTime, waitTime, legRotTime, legRotTime2)

 private:
  std::vector<Ref<SmartMotion>> motions;
};
