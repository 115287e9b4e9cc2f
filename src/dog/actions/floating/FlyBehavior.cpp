/*
 * Runs a timed flight as a routine: it locks bucking, sets the wings flapping, waits for a random
 * time and lands. The timer and a stop request both go through Land, so bucks and wings are put
 * back in one place.
 */
#include "dog/actions/floating/FlyBehavior.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/physics/Gravboost.h"
#include "engine/scene/World.h"

COMPONENT(FlyBehavior)

void FlyBehavior::RequestFly(Callback callback) {
  if (Accept(std::move(callback), "Attempting to fly but we're already doing so.")) flyRoutine = Run(FlyRoutine());
}

Routine FlyBehavior::FlyRoutine() {
  const Ref<BoundingBoxComponent> box = object->GetOrAdd<BoundingBoxComponent>();
  if (const Ref<BodyBuck> buck = object->Get<BodyBuck>()) buck->LockBucks();
  for (const Ref<WingController>& wing : object->GetAllBelow<WingController>())
    wing->SetWingState(WingController::WingState::FLAP);
  const float flyTime = object->world.random.Between(flyTimeLow, flyTimeHigh);
  // A missing box ends the wait early, and the flight then lands and calls back as usual.
  for (float timer = 0; timer < flyTime && box; timer += FrameSeconds()) co_await EndOfFrame();

  Land();
  // The dog has landed by the time the callback runs, so Land cannot undo what that starts.
  EndWithCallback()();
}

void FlyBehavior::RequestStopFlying() {
  if (!End()) return;
  // Left running, the routine would go on counting and land the dog a second time.
  flyRoutine.Stop();
  Land();
}

void FlyBehavior::Land() {
  if (const Ref<BodyBuck> buck = object->Get<BodyBuck>()) buck->UnlockBucks();
  if (const Ref<GravboostDog> gravity = object->Get<GravboostDog>()) gravity->ClearCustomMultiplier();
  for (const Ref<WingController>& wing : object->GetAllBelow<WingController>())
    wing->SetWingState(WingController::WingState::TUCKED);
}
