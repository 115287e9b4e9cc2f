/*
 * Makes the dog slack, tips it on its side and rocks it there. GoLimp comes first and resets both
 * clocks, KnockOver and Rock then advance one clock each per physics step, and EndLimp gives back
 * the locks and sleep keys that GoLimp took.
 */
#include "dog/actions/acts/LimpAct.h"

#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"

void LimpAct::GoLimp() {
  currentKnockoverTime = currentBodyTime = 0;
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
  // The exchange empties the list, so no key is handed back twice. A limb that is gone by now is
  // skipped.
  for (const auto& [limb, key] : std::exchange(strengthModKeys, {}))
    if (limb) limb->RequestWakeUp(key);
}

bool LimpAct::KnockOver() {
  // Comes before the time check, so the dog is still held on its side after the tipping time is
  // over.
  LeanOnSide();
  if (currentKnockoverTime >= knockoverTorqueTime) return false;
  currentKnockoverTime += StepSeconds();
  if (currentKnockoverTime >= knockoverTorqueTime) Complete();
  return true;
}

/// The push fades as the dog tips, or it would roll full circle; it comes back when the dog sinks on its belly.
void LimpAct::LeanOnSide() const {
  static constexpr float fadeAngle = 30, brakeTime = 0.08f;
  LegController& hub = *controllerRef;
  // Judges by the roll expected 0.08 s ahead, so a dog that tips fast loses the push earlier.
  const float roll = Roll(), soon = roll + RollSpeed() * brakeTime;
  const float side = roll < -fadeAngle ? -1 : 1;
  // For a tilt of 85 and a dog at rest, the push is full up to 55 degrees, half at 70 and gone at
  // 85.
  const float push = std::clamp((knockoverTilt - side * soon) / fadeAngle, 0.f, 1.f);
  for (const Ref<Object>& half : {hub.bodyBack, hub.bodyFront})
    hub.TorqueBody(*half, {side * push * knockoverTorque, 0, 0}, {.rawTorque = true});
}

void LimpAct::Rock() {
  LegController& hub = *controllerRef;
  const float side = hub.bodyFront->LocalPose().rotation.Angles().x > 180 ? -1 : 1;
  // The halves get opposite torques, which bend the body instead of turning it as a whole.
  const Vector3 torque{0, side * OverStep(bodyCurveY, currentBodyTime), 0};
  hub.TorqueBody(*hub.bodyFront, torque, {.rawTorque = true});
  hub.TorqueBody(*hub.bodyBack, -torque, {.rawTorque = true});
  currentBodyTime += StepSeconds();
}
