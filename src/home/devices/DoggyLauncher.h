#pragma once
#include "engine/scene/Template.h"

class Body;

/// A pad on a spring that shoots up when something touches it, and comes down when nothing is under it.
class DoggyLauncher : public Component {
 public:
  enum class TriggerType { PAD, UNDER_PAD };
  void OnObjectInTriggerArea(TriggerType tType);

  void Disabled() override;

 private:
  Routine ExtendRoutine();
  /// 0 is at rest, 1 is all the way up.
  void Stretch(float share) const;
  Vector3 PadPosition(float share) const { return Mix(platformStartingPos, platformExtensionPos, share); }
  bool IsPadClear() const;

  Ref<Object> springTransform;
  Ref<Body> platformRigidbody;
  Vector3 springStartingScale{1, 1, 1}, springExtensionScale{1, 5.35f, 1};
  Vector3 platformStartingPos, platformExtensionPos{0, 2.855f, 0};  // in the space of the pad's parent
  float extendTime = 0.1f, holdTime = 0.5f, returnTime = 0.25f;     // seconds; a larger one takes longer to extend
  int padClearFrameRequirement = 10;
  std::string launchSound = "launcher_launch";
  FIELDS(springTransform, platformRigidbody, springStartingScale, springExtensionScale, platformStartingPos,
         platformExtensionPos, extendTime, holdTime, returnTime, padClearFrameRequirement, launchSound)

  int64_t lastReportedUnderPadFrame = -1;
  Running currentExtensionRoutine;
};
