#include "dog/actions/acts/ShakeObjectBehavior.h"

#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"

COMPONENT(ShakeObjectBehavior)

void ShakeObjectBehavior::RequestShake(Ref<Object> target, const Callback& callback) {
  if (!TakeHold(target, callback, "Attempting to shake an object but we're already doing that.")) return;
  cyclesChosen = Dice().Whole(cyclesLow, cyclesHigh);
}

void ShakeObjectBehavior::Swing() {
  if (!mouthRef->IsCarryingObject()) return Stop();
  LegController& hub = *controllerRef;
  const float planted = float(hub.GetNumPlantedLegs()) / float(std::max(hub.GetLegCount(), 1));
  hub.MoveBodies({hub.bodyFront}, {0, OverStep(bodyCurveY, currentBodyTime) * std::max(planted, minLeverageRatio), 0});
  const float cycle = bodyCurveY.Length();
  // By torque: a stiffened neck that snaps from side to side tears the thing out of the mouth and hurls it away.
  TorqueHeads({0, neckTorque * std::sin(4 * pi * currentBodyTime / cycle), 0});
  if (currentBodyTime < cycle && currentBodyTime + StepSeconds() >= cycle) faceRef->RequestFace(Face::ANGRY, -1, true);
  currentBodyTime += StepSeconds();
  if (currentBodyTime < cycle * float(cyclesChosen)) return;
  Mind().PayLoot();
  UpsetVictim();
  Stop();
}

void ShakeObjectBehavior::Relax() {
  faceRef->RequestFace(Face::DEFAULT);
}
