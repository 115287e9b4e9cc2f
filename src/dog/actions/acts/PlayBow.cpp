#include "dog/actions/acts/PlayBow.h"

#include "dog/body/hub/LegController.h"

COMPONENT(PlayBow)

void PlayBow::RequestPlayBow(Callback callback) {
  if (!Accept(std::move(callback))) return;
  LegController& hub = *controllerRef;
  Move(*hub.bodyBack, {{bodyRotTime, targetBodyBackRot}});
  Move(*hub.bodyFront,
       {{bodyRotTime, targetBodyFrontRot}, {bodyRotTime, targetBodyFrontRot}, {bodyRotTime2, targetBodyFrontRot2}});
  for (const Ref<Object>& leg : hub.GetLegsForBodySegment(*hub.bodyFront))
    Move(*leg, {{waitTime, {}}, {legRotTime, targetLegRot}, {legRotTime2, targetLegRot2}});
  for (const Ref<Object>& leg : hub.GetLegsForBodySegment(*hub.bodyBack))
    Move(*leg, {{waitTime, {}}, {legRotTime, targetBackLegRot}, {legRotTime2, targetBackLegRot}});
  Run(BowRoutine());
}

Routine PlayBow::BowRoutine() {
  PlantBackLegs(true);
  controllerRef->SetRestoreMod(bowRestoreMod);
  controllerRef->LockStabilitySteps();
  for (float time = 0; time < waitTime + legRotTime + legRotTime2; time += StepSeconds()) co_await NextStep();
  PlantBackLegs(false);
  controllerRef->ClearRestoreMod();
  controllerRef->UnlockStabilitySteps();
  EndWithCallback()();
}
