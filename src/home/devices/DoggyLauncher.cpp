/*
 * Pushes a pad out when it is touched, holds it and draws it back while nothing is below.
 * LauncherTriggerArea reports both kinds of contact: a touch on the pad starts ExtendRoutine
 * unless it is running, and a draggable object underneath leaves the current frame number. The
 * routine checks that number through IsPadClear on the way back and moves spring and platform
 * together through Stretch.
 */
#include "home/devices/DoggyLauncher.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "player/hand/ObjectGrabber.h"
#include "presentation/motion/Easing.h"

COMPONENT(DoggyLauncher)

/// On the pad of a launcher, and on the trigger below it.
class LauncherTriggerArea : public Component {
 public:
  Ref<DoggyLauncher> launcherRef;
  DoggyLauncher::TriggerType tType = DoggyLauncher::TriggerType::PAD;
  FIELDS(launcherRef, tType)

  void Touched(const Contact&) override { launcherRef->OnObjectInTriggerArea(tType); }
  void TriggerStays(Collider& other) override {
    // The tag is taken from the root, so a collider on a part of an object counts for the whole.
    if (tType == DoggyLauncher::TriggerType::UNDER_PAD && ObjectGrabber::IsTagDraggable(other.object->Root().tag))
      launcherRef->OnObjectInTriggerArea(tType);
  }
};
COMPONENT(LauncherTriggerArea)

void DoggyLauncher::OnObjectInTriggerArea(TriggerType tType) {
  if (tType == TriggerType::PAD && !currentExtensionRoutine) currentExtensionRoutine = Run(ExtendRoutine());
  if (tType == TriggerType::UNDER_PAD && currentExtensionRoutine)
    lastReportedUnderPadFrame = int64_t(object->world.clock.frameNumber);
}

bool DoggyLauncher::IsPadClear() const {
  // With a requirement of 5, a report in frame 100 keeps the pad blocked up to frame 105, and 106
  // is clear.
  return int64_t(object->world.clock.frameNumber) > lastReportedUnderPadFrame + padClearFrameRequirement;
}

void DoggyLauncher::Stretch(float share) const {
  springTransform->SetLocalScale(Mix(springStartingScale, springExtensionScale, share));
  const Pose& base = platformRigidbody->object->Parent()->WorldPose();
  // The body is moved in world space, so the local pad position is scaled and turned by the
  // parent's pose first.
  platformRigidbody->MoveTo(base.position + base.rotation * (PadPosition(share) * base.scale));
}

static float EasedShare(float time, float duration) {
  return Easing::GetSinusoidalValue(time, 0, -1, duration);  // easings count their change backwards
}

Routine DoggyLauncher::ExtendRoutine() {
  object->world.Get<Sound>().PlayAt(launchSound, object->Position());
  // A launcher of twice the size takes twice as long to extend; the return time does not depend on
  // size.
  const float extension = extendTime * object->LocalPose().scale.x;
  for (float time = 0; time < extension; time += StepSeconds()) {
    Stretch(EasedShare(time, extension));
    co_await NextStep();
  }
  // The loop stops short of its full time, so the end position is set exactly here.
  Stretch(1);
  co_await Seconds(holdTime);
  for (float left = returnTime; left > 0;) {
    if (IsPadClear()) {
      Stretch(EasedShare(left, returnTime));
      // Time runs only while the pad is clear, so a blocked pad stands still and later goes on
      // from the same point.
      left -= StepSeconds();
    }
    co_await NextStep();
  }
  Stretch(0);
}

void DoggyLauncher::Disabled() {
  // Stopped first, as a routine cut off midway leaves the pad out, and the lines below put spring
  // and platform back.
  currentExtensionRoutine.Stop();
  if (springTransform) springTransform->SetLocalScale(springStartingScale);
  if (platformRigidbody) platformRigidbody->object->SetLocalPosition(platformStartingPos);
}
