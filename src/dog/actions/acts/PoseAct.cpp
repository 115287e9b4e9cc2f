#include "dog/actions/acts/PoseAct.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/SmartMotion.h"

void PoseAct::PoseHalf(Object& half, Vector3 angles) const {
  Push(half, nullptr, angles);
}

void PoseAct::PoseLegs(Object& half, Vector3 angles) const {
  for (const LegStructure& leg : controllerRef->GetAllLegStructures())
    if (leg.attachedBody == &half) Push(*leg.leg, &half, angles);
}

/// A keyframe of one step pushes at full strength. Longer ones each begin softly, and the dog would bob up in between.
void PoseAct::Push(Object& part, Object* legOwner, Vector3 angles) const {
  TimedRotation keyframe;
  keyframe.targetRotationTime = StepSeconds();
  keyframe.targetRotation = angles;
  keyframe.considerY = false;
  keyframe.Step(*controllerRef, part, legOwner, motionMultiplier, StepSeconds());
}
