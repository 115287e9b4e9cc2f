/*
 * Runs an act with a grabbed target through its phases: TakeHold grabs and braces, EachStep counts
 * the wait and then calls Swing, and Stop undoes it all and reports the end.
 */
#include "dog/actions/acts/HeldObjectAct.h"

#include "core/util/Tags.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"

bool HeldObjectAct::TakeHold(Ref<Object> target, const Callback& callback, const char* refusal) {
  if (!Accept(callback, refusal)) {
    // A refused requester is answered at once, so it does not wait for an act that is not its own.
    if (callback) callback();
    return false;
  }
  targetRef = target;
  currentBodyTime = waitTimerCurrent = 0;
  hasInterruptedDog = false;
  mouthRef->GrabObject(target, true);
  if (IsRunning()) Brace();  // whoever was grabbed may have put an end to it
  return IsRunning();
}

void HeldObjectAct::Brace() const {
  controllerRef->PlantLegs(customBreakFloat, customBreakFloat);
}

void HeldObjectAct::Stop() {
  if (!IsRunning()) return;
  // Taken out first but called last, so the callback finds the feet free and the body relaxed.
  const Callback done = EndWithCallback();
  targetRef = nullptr;
  controllerRef->UnplantLegs();
  Relax();
  done();
}

void HeldObjectAct::EachStep() {
  if (!IsRunning()) return;
  if (!targetRef) Stop();
  else if (waitTimerCurrent < initialHoldTime) waitTimerCurrent += StepSeconds();
  else Swing();
}

void HeldObjectAct::UpsetVictim() {
  if (hasInterruptedDog || !targetRef || targetRef->Root().tag != Tags::DOG) return;
  const MindLink victim(targetRef->Root());
  // Asked before the interruption, which may end the behaviour. A dog without one leaves the flag
  // unset.
  hasInterruptedDog = victim.HasBehavior();
  victim.InterruptBy(*object);
}
