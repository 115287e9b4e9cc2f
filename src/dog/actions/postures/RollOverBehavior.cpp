#include "dog/actions/postures/RollOverBehavior.h"

#include "dog/body/head/DogNoises.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/RotationRestore.h"

COMPONENT(RollOverBehavior)

static constexpr float onItsBack = 162;  // degrees of roll

void RollOverBehavior::RequestRollOver(Callback callback) {
  if (!Accept(std::move(callback), "Attempting to roll over but we're already doing that.")) return;
  for (const float side : {1.f, -1.f}) {
    if (Mind().IsSideBlocked(side)) continue;
    currentRollOverRoutine = Run(RollOverRoutine(side));
    return;
  }
  End();
  BarkPerhaps();
  Mind().Interrupt();
}

Routine RollOverBehavior::RollOverRoutine(float side) {
  GoLimp();
  for (float time = 0; time <= knockoverTorqueTime; time += StepSeconds()) {
    Turn(side * knockoverTorque);
    co_await NextStep();
  }
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) leg.restore->SetTargetRotMod({180, 0, 0});
  for (float time = 0; time <= flipOverTime && std::abs(Roll()) < onItsBack; time += StepSeconds()) {
    Turn(side * flipOverTorque);
    co_await NextStep();
  }
  if (std::abs(Roll()) < onItsBack) BarkPerhaps();

  currentRollOverRoutine = {};
  const Callback done = EndWithCallback();
  RequestStandUp();
  done();
}

/// Past the hub, whose cap would cut the flip. Unscaled it would burst a puppy.
void RollOverBehavior::Turn(float torque) const {
  if (RollSpeed() * (torque > 0 ? 1 : -1) > maxRollSpeed) return;
  const float scale = controllerRef->GetScale();
  for (const Ref<Object>& half : {controllerRef->bodyBack, controllerRef->bodyFront})
    half->Get<Body>()->AddTorque({torque * scale * scale, 0, 0}, Axes::Own);
}

void RollOverBehavior::BarkPerhaps() const {
  if (Dice().Chance(0.25f)) noisesRef->RequestBark();
}

void RollOverBehavior::RequestStandUp() {
  End();
  currentRollOverRoutine.Stop();
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) leg.restore->ClearTargetRotMod();
  EndLimp();
}
