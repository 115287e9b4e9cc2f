#include "dog/actions/acts/PoseAct.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/SmartMotion.h"

void PoseAct::Move(Object& part, const std::vector<Keyframe>& keyframes) {
  std::erase_if(motions, [](const Ref<SmartMotion>& motion) { return !motion; });
  const Ref<SmartMotion> motion = motions.emplace_back(part.Add<SmartMotion>());
  motion->associatedController = controllerRef;
  motion->isMovingLimb = controllerRef->bodyFront != &part && controllerRef->bodyBack != &part;
  for (const auto& [seconds, angles] : keyframes)
    motion->AddKeyframe(seconds, angles.value_or(Vector3{}), angles.has_value(), false, angles.has_value());
  motion->StartMotion({}, motionMultiplier);
}

bool PoseAct::IsMoving() const {
  return std::ranges::any_of(motions, [](const Ref<SmartMotion>& motion) { return bool(motion); });
}

void PoseAct::StopMoving() {
  for (const Ref<SmartMotion>& motion : std::exchange(motions, {}))
    if (motion) motion->StopMotion();
}
