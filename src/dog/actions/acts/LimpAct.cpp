#include "dog/actions/acts/LimpAct.h"

#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"

void LimpAct::GoLimp() {
  currentKnockoverTime = currentBodyTime = 0;
  hasTipped = false;
  LegController& hub = *controllerRef;
  hub.FreezeMotion();
  hub.LockStabilitySteps();
  hub.buckRef->LockBucks();
  hub.buckRef->RequestBuckStop();
  for (const LegStructure& leg : hub.GetAllLegStructures())
    strengthModKeys.emplace_back(leg.limb, leg.limb->RequestSleep());
}

void LimpAct::EndLimp() {
  LegController& hub = *controllerRef;
  hub.UnfreezeMotion();
  hub.UnlockStabilitySteps();
  hub.buckRef->UnlockBucks();
  for (const auto& [limb, key] : std::exchange(strengthModKeys, {}))
    if (limb) limb->RequestWakeUp(key);
}

float LimpAct::Tilt() const {
  const Vector3 up = controllerRef->bodyFront->Rotation() * Vector3{0, 1, 0};
  return std::acos(std::clamp(up.y, -1.f, 1.f)) * 180 / pi;
}

bool LimpAct::KnockOver() {
  if (currentKnockoverTime >= knockoverTorqueTime) return false;
  currentKnockoverTime += StepSeconds();
  hasTipped |= Tilt() > knockoverTilt;
  LegController& hub = *controllerRef;
  if (!hasTipped)
    for (const Ref<Object>& half : {hub.bodyBack, hub.bodyFront})
      hub.TorqueBody(*half, {knockoverTorque, 0, 0}, {.rawTorque = true});
  if (currentKnockoverTime >= knockoverTorqueTime) Complete();
  return true;
}

void LimpAct::Rock() {
  LegController& hub = *controllerRef;
  const float side = hub.bodyFront->LocalPose().rotation.Angles().x > 180 ? -1 : 1;
  const Vector3 torque{0, side * OverStep(bodyCurveY, currentBodyTime), 0};
  hub.TorqueBody(*hub.bodyFront, torque, {.rawTorque = true});
  hub.TorqueBody(*hub.bodyBack, -torque, {.rawTorque = true});
  currentBodyTime += StepSeconds();
}
