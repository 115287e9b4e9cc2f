/*
 * Picks one virtual camera each frame and blends the real camera over to it. Virtual cameras enter
 * themselves in a shared list, whose order settles ties.
 */
#include "engine/cameras/VirtualCamera.h"

#include "engine/scene/Scene.h"

COMPONENT(VirtualCamera)
COMPONENT(CameraDirector)

VirtualCamera::VirtualCamera() {
  all.push_back(this);
}

VirtualCamera::~VirtualCamera() {
  std::erase(all, this);
}

void VirtualCamera::Enabled() {
  std::erase(all, this);
  // Moves it to the end, where the `>=` in Best prefers it: of priorities 10, 20 and 20, the last
  // one wins.
  all.push_back(this);
}

Ref<VirtualCamera> CameraDirector::Best() const {
  VirtualCamera* best = nullptr;
  for (VirtualCamera* one : VirtualCamera::all)
    if (one->IsActive() && &one->object->world == &object->world && (!best || one->priority >= best->priority))
      best = one;
  return best;
}

void CameraDirector::AfterFrame() {
  const Ref<Camera> camera = object->Get<Camera>();
  const Ref<VirtualCamera> best = Best();
  if (!camera || !best) {
    live = nullptr;
    return;
  }
  if (best != live) {
    // Starts from where the real camera is now, so that a change in the middle of a blend does not
    // jump.
    from = object->WorldPose();
    fromFieldOfView = camera->fieldOfView;
    passed = 0;
    duration = hasShownAny ? blend : 0;  // there is nothing to go over from at the start
    hasShownAny = true;
    live = best;
  }
  passed += ignoresTimeScale ? object->world.clock.realFrame : object->world.clock.frame;
  const float eased = duration > 0 ? SmoothShare(passed, 0, duration) : 1;
  // Read anew each frame, so the blend ends on a moving camera too.
  const Pose to = live->object->WorldPose().Outward(live->tremor);
  if (live->far > 0) camera->far = live->far;
  object->SetPosition(Mix(from.position, to.position, eased));
  object->SetRotation(Quaternion::Slerp(from.rotation, to.rotation, eased));
  camera->fieldOfView = Mix(fromFieldOfView, live->fieldOfView, eased);
}
