#include "dog/actions/postures/PlayBow.h"

#include "core/util/AngleUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"

COMPONENT(PlayBow)

void PlayBow::RequestPlayBow(Callback callback) {
  if (Accept(std::move(callback))) bowRoutine = Run(BowRoutine());
}

void PlayBow::RequestStop() {
  if (!End()) return;
  bowRoutine.Stop();
  Rise();
}

void PlayBow::Rise() {
  PlantBackLegs(false);
  controllerRef->ClearRestoreMod();
  controllerRef->UnlockStabilitySteps();
  controllerRef->walkControllerRef->RestoreFacing();
}

/// Past the hub, under whose cap the paws of many a puppy would not slide.
void PlayBow::StretchFrontLegs() const {
  const float scale = controllerRef->GetScale();
  Body& chest = *controllerRef->bodyFront->Get<Body>();
  const Vector3 turn = chest.Rotation() * Vector3{0, 0, -stretchTorque * scale * scale};
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) {
    if (leg.attachedBody != controllerRef->bodyFront) continue;
    leg.leg->Get<Body>()->AddTorque(turn);
    chest.AddTorque(-turn);
  }
}

Routine PlayBow::BowRoutine() {
  PlantBackLegs(true);
  controllerRef->SetRestoreMod(bowRestoreMod);
  controllerRef->LockStabilitySteps();
  controllerRef->walkControllerRef->IgnoreFacing();
  for (float time = 0; time < bowTime; time += StepSeconds()) {
    if (AngleUtil::AngleSubtract(controllerRef->bodyBack->Rotation().Angles().z, 0) < bowAngle) {
      PoseHalf(*controllerRef->bodyBack, targetBodyBackRot);
      PoseHalf(*controllerRef->bodyFront, targetBodyFrontRot);
      StretchFrontLegs();
    }
    PoseLegs(*controllerRef->bodyFront, targetLegRot);
    co_await NextStep();
  }
  Rise();
  EndWithCallback()();
}
