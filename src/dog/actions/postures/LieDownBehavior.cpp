#include "dog/actions/postures/LieDownBehavior.h"

COMPONENT(LieDownBehavior)

void LieDownBehavior::RequestLieDown(Callback callback) {
  if (Accept(std::move(callback), "Attempting to lie down but we're already doing so.")) GoLimp();
}

void LieDownBehavior::RequestStandUp() {
  if (End()) EndLimp();
}

void LieDownBehavior::EachStep() {
  if (IsRunning() && !KnockOver()) Rock();
}
