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
  if (!camera || !best) return;
  if (best != live) {
    from = object->WorldPose();
    fromFieldOfView = camera->fieldOfView;
    passed = live ? 0 : blend;  // there is nothing to go over from at the start
    live = best;
  }
  passed += ignoresTimeScale ? object->world.clock.realFrame : object->world.clock.frame;
  const float share = blend > 0 ? std::clamp(passed / blend, 0.f, 1.f) : 1, eased = share * share * (3 - 2 * share);
  const Pose& to = live->object->WorldPose();
  object->SetPosition(Mix(from.position, to.position, eased));
  object->SetRotation(Quaternion::Slerp(from.rotation, to.rotation, eased));
  camera->fieldOfView = Mix(fromFieldOfView, live->fieldOfView, eased);
}
