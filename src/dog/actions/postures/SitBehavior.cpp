#include "dog/actions/postures/SitBehavior.h"

#include "dog/actions/postures/SleepBehavior.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Stabilizer.h"
#include "dog/body/walking/WalkController.h"

COMPONENT(SitBehavior)

void SitBehavior::RequestSit(Callback callback) {
  if (!Accept(std::move(callback), "Attempting to sit but we're already doing so.")) return;
  HoldBalance(true);
  sittingTime = 0;
  isBouncy = Dice().Chance(bounceChance);
  fidgetingPaws.clear();
  if (Dice().Chance(kickChance))
    for (const Ref<Object>& leg : controllerRef->GetLegsForBodySegment(*controllerRef->bodyFront))
      fidgetingPaws.push_back({leg});
  Complete();
}

void SitBehavior::RequestStandUp() {
  if (!End()) return;
  HoldBalance(false);
  faceRef->StopFocus();
}

/// Everything by which the dog would get back on its feet.
void SitBehavior::HoldBalance(bool on) {
  LegController& hub = *controllerRef;
  hub.SetZStepsLocked(on);
  for (const LegStructure& leg : hub.GetAllLegStructures()) leg.stabilizer->pauseFootTorque = on;
  if (on) {
    hub.buckRef->LockBucks();
    hub.buckRef->RequestBuckStop();
    hub.SetRestoreMod(sitRestoreMod);
    hub.LoosenAbs(LooseAbsLock::SITTING);
    hub.walkControllerRef->IgnoreFacing();
  } else {
    hub.buckRef->UnlockBucks();
    hub.ClearRestoreMod();
    hub.TightenAbs(LooseAbsLock::SITTING);
    hub.walkControllerRef->RestoreFacing();
  }
}

void SitBehavior::EachStep() {
  if (!IsRunning()) return;
  PoseHalf(*controllerRef->bodyBack, targetBodyBackRot);
  PoseHalf(*controllerRef->bodyFront, targetBodyFrontRot);
  PoseLegs(*controllerRef->bodyBack, targetBackLegRot);
  if (!object->Get<SleepBehavior>()->IsSleeping()) Fidget();
}

void SitBehavior::Fidget() {
  LegController& hub = *controllerRef;
  if (isBouncy) {
    const auto Bounce = [&] { return Dice().Between(-bounceForce, bounceForce) * hub.GetScaleMod(); };
    hub.bodyFront->Get<Body>()->AddTorque({Bounce(), Bounce(), Bounce()}, Axes::Own);
  }
  for (Paw& paw : fidgetingPaws) {
    if (paw.kickTime <= 0 && Dice().Chance(kickChancePerFrame))
      paw.kickTime = Dice().Between(kickingTimerLow, kickingTimerHigh);
    if (paw.kickTime <= 0 || !paw.leg) continue;
    hub.TorqueLeg(*paw.leg, {0, 0, kickTorque}, {.rawTorque = true});
    paw.kickTime -= StepSeconds();
  }
}

/// A dog that lay on its side when it was told to sit needs a moment to sit up.
void SitBehavior::EachFrame() {
  static constexpr float timeToSitUp = 3;
  if (!IsRunning()) return;
  sittingTime += FrameSeconds();
  if (sittingTime > timeToSitUp && controllerRef->IsOffBalance(*controllerRef->bodyBack, controllerRef->maxXRot))
    Mind().Interrupt();
}
