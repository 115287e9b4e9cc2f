#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Object.h"

class LegController;
using MotionFinishedCallback = std::function<void()>;

/// One keyframe of a motion: a part is turned by torque towards angles that it reaches after some time, if it can.
class TimedRotation {
 public:
  float targetRotationTime = 0;  // seconds; 0 ends at once
  Vector3 targetRotation;
  bool considerX = true, considerY = true, considerZ = true;  // an axis that doesn't count keeps its angle
  int numGroundedLegsRequired = 0;                            // no push while fewer feet stand; time runs on

  /// One physics step. False when the keyframe is over.
  bool Step(LegController& hub, Object& part, Object* yReferenceObj, Vector3 motionMultiplier, float seconds);

 private:
  void Push(LegController& hub, Object& part, Object* yReferenceObj, Vector3 motionMultiplier) const;

  float currentTime = 0;
};

/// Plays a pose on one leg or one trunk half, keyframe by keyframe. Whoever wants a pose adds it to that part, lists
/// the keyframes and starts it. It removes itself at the end.
class SmartMotion : public Component {
 public:
  Ref<LegController> associatedController;
  bool isMovingLimb = false;  // the part is a leg
  Vector3 motionMultiplier{1, 1, 1};

  void AddKeyframe(float executionTime, Vector3 targetAngle, bool considerX, bool considerY, bool considerZ,
                   int numGroundedLegsRequired = 0);
  void StartMotion(MotionFinishedCallback callback = {}, Vector3 multiplier = {1, 1, 1});
  /// Ends it without a call to anybody.
  void StopMotion();

  void EachStep() override;

 private:
  void Finish();

  std::vector<TimedRotation> keyframes;
  size_t currentFrame = 0;
  bool isPlaying = false;
  MotionFinishedCallback currentCallback;
  Ref<Object> yReferenceObj;  // a leg keeps in line with the yaw of what it hangs from
};
