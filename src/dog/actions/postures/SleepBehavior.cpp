#include "dog/actions/postures/SleepBehavior.h"

#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"

COMPONENT(SleepBehavior)

void SleepBehavior::RequestSleep(Callback callback) {
  if (Accept(std::move(callback), "Attempting to sleep but we're already sleeping.")) FallAsleep();
}

void SleepBehavior::RequestWakeUp() {
  if (!isCyclicSleeping) WakeUp();
}

void SleepBehavior::RequestCyclicSleep() {
  if (Accept({})) FallAsleep();
  isCyclicSleeping = isSettled = true;
}

void SleepBehavior::RequestCyclicWakeUp() {
  if (isCyclicSleeping) WakeUp();
}

void SleepBehavior::FallAsleep() {
  sleepStart = object->world.clock.now;
  isSettled = false;
  kickTime.reset();
  GoLimp();
  sleepParticlesKey = particleRef->RequestSleepParticlesStart();
  Mind().SetAbsent(true);
  faceRef->RemoveNeckTension();
  controllerRef->walkControllerRef->RemoveFacingTarget();
  faceRef->RequestFace(Face::SLEEP);
}

void SleepBehavior::WakeUp() {
  if (!End()) return;
  isCyclicSleeping = false;
  if (noisesRef->IsAnyVocalizationPlaying()) {
    noisesRef->StopCurrentVocalization();
    noisesRef->RequestGrunt();
  }
  Mind().OnSlept(int(std::nearbyint((object->world.clock.now - sleepStart) / 60)));
  EndLimp();
  particleRef->RequestParticlesEnd(sleepParticlesKey);
  Mind().SetAbsent(false);
  faceRef->RestoreNeckTension();
  faceRef->RequestFace(Face::DEFAULT);
}

bool SleepBehavior::IsAtRest() const {
  return std::ranges::all_of(object->GetAllBelow<Body>(),
                             [&](const Ref<Body>& body) { return body->Velocity().Length() <= sleepStartVelocity; });
}

void SleepBehavior::EachStep() {
  if (!IsRunning()) return;
  if (!isSettled) isSettled = object->world.clock.now - sleepStart >= secondsBeforeSleepCancel || IsAtRest();
  if (KnockOver()) return;
  Rock();
  Kick();
}

/// Some of the legs twitch, one after the other.
void SleepBehavior::Kick() {
  LegController& hub = *controllerRef;
  if (!kickTime) {
    if (Dice().Whole(0, 1500) > legKickChance) return;
    kickTime = 0;
    kickingLegs = hub.GetAllLegs();
    std::erase_if(kickingLegs, [&](const Ref<Object>&) { return !Dice().Chance(specificLegKickChance); });
    return;
  }
  for (size_t i = 0; i < kickingLegs.size(); ++i) {
    const float torque = OverStep(legCurveZ, *kickTime - float(i) / float(hub.GetLegCount()));
    const float twitch = std::min(Dice().Between(0, randomKickJitter) - 5, 0.f);
    if (kickingLegs[i]) hub.TorqueLeg(*kickingLegs[i], {0, 0, torque * twitch}, {.rawTorque = true});
  }
  *kickTime += StepSeconds();
  if (*kickTime >= legCurveZ.Length()) kickTime.reset();
}

void SleepBehavior::EachFrame() {
  if (IsRunning() && isSettled && Dice().Chance(sleepNoiseChance)) noisesRef->RequestSnore();
}
