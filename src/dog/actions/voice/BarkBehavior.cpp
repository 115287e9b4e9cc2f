/*
 * Repeats barks at random intervals while the act runs: each step nods the body and counts down to
 * the next bark, and each frame disturbs the dogs nearby.
 */
#include "dog/actions/voice/BarkBehavior.h"

#include "dog/body/head/DogNoises.h"

COMPONENT(BarkBehavior)

void BarkBehavior::RequestBark(bool rapid) {
  if (!Accept({}, "Attempting to bark but we're already barking.")) return;
  rapidBarks = rapid;
  // A timer of zero makes the first bark come in the very next step.
  barkTimerCurrent = currentBodyTime = 0;
  RaiseVoice();
  PlantBackLegs(true);
}

void BarkBehavior::RequestStopBarking() {
  if (End()) PlantBackLegs(false);
}

void BarkBehavior::EachStep() {
  if (!IsRunning()) return;
  Nod(OverStep(bodyCurveZ, currentBodyTime), 0.45f);
  currentBodyTime += StepSeconds();
  barkTimerCurrent -= StepSeconds();
  if (barkTimerCurrent > 0) return;
  noisesRef->RequestBark();
  barkTimerCurrent = Dice().Between(barkTimerMin, rapidBarks ? barkTimerMaxRapid : barkTimerMax);
}

void BarkBehavior::EachFrame() {
  if (IsRunning()) MakeNoise();
}
