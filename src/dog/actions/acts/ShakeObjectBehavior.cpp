#include "dog/actions/acts/ShakeObjectBehavior.h"

#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"

COMPONENT(ShakeObjectBehavior)

void ShakeObjectBehavior::RequestShake(Ref<Object> target, const Callback& callback) {
  if (!TakeHold(target, callback, "Attempting to shake an object but we're already doing that.")) return;
  cyclesChosen = Dice().Whole(cyclesLow, cyclesHigh);
  headAngleSwitchCount = 0;
  randomTimingOffset = 0;
  faceRef->MaximizeNeckTension();
}

void ShakeObjectBehavior::Swing() {
  if (!mouthRef->IsCarryingObject()) return Stop();
  LegController& hub = *controllerRef;
  const float planted = float(hub.GetNumPlantedLegs()) / float(std::max(hub.GetLegCount(), 1));
  hub.MoveBodies({hub.bodyFront}, {0, OverStep(bodyCurveY, currentBodyTime) * std::max(planted, minLeverageRatio), 0});
  const float cycle = bodyCurveY.Length();
  if (currentBodyTime + randomTimingOffset >= cycle * float(headAngleSwitchCount)) TurnHead();
  currentBodyTime += StepSeconds();
  if (currentBodyTime < cycle * float(cyclesChosen)) return;
  Mind().PayLoot();
  UpsetVictim();
  Stop();
}

void ShakeObjectBehavior::TurnHead() {
  randomTimingOffset = Dice().Between(randomTimingOffsetLow, randomTimingOffsetHigh);
  if (++headAngleSwitchCount < 2) return;
  if (headAngleSwitchCount == 2) faceRef->RequestFace(Face::ANGRY, -1, true);
  faceRef->SetOverrideFaceRot(headAngleSwitchCount % 2 == 0 ? cycleAngleLeft : cycleAngleRight);
}

void ShakeObjectBehavior::Relax() {
  faceRef->RestoreNeckTension();
  faceRef->ClearOverrideFaceRot();
  faceRef->RequestFace(Face::DEFAULT);
}
