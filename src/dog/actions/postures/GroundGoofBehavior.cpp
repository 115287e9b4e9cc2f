#include "dog/actions/postures/GroundGoofBehavior.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"

COMPONENT(GroundGoofBehavior)

void GroundGoofBehavior::RequestGoof(Callback callback) {
  if (!Accept(std::move(callback))) return;
  currentTimer = 0;
  Goof();
  controllerRef->FreezeMotion();
  Complete();
}

void GroundGoofBehavior::RequestGoofEnd() {
  if (End()) controllerRef->UnfreezeMotion();
}

/// A goof that falls into the last one is wilder.
void GroundGoofBehavior::Goof() {
  if (controllerRef->AnyLegGrounded()) return controllerRef->buckRef->RequestBuck();
  fullGoof = Dice().Chance(fullGoofChance);
  const bool isAtIt = currentGoofTimer > 0 && currentGoofTimer < legCurveZ.Length();
  currentGoofMultiplier = isAtIt ? std::min(currentGoofMultiplier + goofMultiplierIncrement, maxGoofMultiplier) : 1;
  currentGoofTimer = 0;
}

void GroundGoofBehavior::EachFrame() {
  if (!IsRunning()) return;
  currentTimer += FrameSeconds();
  if (currentTimer < randomGoofCheckTimer) return;
  currentTimer = 0;
  if (Dice().Chance(randomGoofChance)) Goof();
}

void GroundGoofBehavior::EachStep() {
  if (!IsRunning() || currentGoofTimer >= legCurveZ.Length()) return;
  LegController& hub = *controllerRef;
  const Vector3 torque{0, 0, OverStep(legCurveZ, currentGoofTimer)};
  hub.MoveLegs(fullGoof ? hub.GetAllLegs() : hub.GetLegsForBodySegment(*hub.bodyFront), torque * currentGoofMultiplier);
  hub.TorqueBody(*hub.bodyFront, -torque * bodyTorqueMultiplier, {.rawTorque = true});
  currentGoofTimer += StepSeconds();
}
