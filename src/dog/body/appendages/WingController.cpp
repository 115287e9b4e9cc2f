/*
 * Eases the target of a wing's joint between poses and pushes the chest up on down strokes. Each
 * frame the mood picks a state, except while the wing flaps or is locked; SetWingState then starts
 * the matching move. Tucking, extending and flaring go on in EachStep, while flapping and
 * fluttering run in a routine that lasts until the next change of state or the dog's death. Both
 * wings time their up strokes by one shared WingBeat.
 */
#include "dog/body/appendages/WingController.h"

#include "dog/body/appendages/WingBeat.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "presentation/motion/Easing.h"

COMPONENT(WingController)

void WingController::Begin() {
  controllerRef = object->GetAbove<LegController>();
  jointDrive = object->GetBelow<Joint>();
  if (!controllerRef || !jointDrive) return Disable();
  Object& dog = *controllerRef->object;
  brainRef = dog.Get<DoggyBrain>();
  mouthRef = dog.Get<MouthController>();
  beat = dog.GetOrAdd<WingBeat>();
  bodyFrontRB = controllerRef->bodyFront->Get<Body>();
  controllerRef->IgnoreTrunk(*object);
  chain.Add(object->GetAllBelow<Joint>());
  // Forced, because the state is TUCKED from the start and the call would otherwise return before
  // it takes the joint's present target as the start of the move.
  SetWingState(WingState::TUCKED, true);
}

void WingController::SetWingState(WingState state, bool force) {
  if ((state == currentWingState && !force) || !bodyFrontRB || controllerRef->IsDead()) return;
  // Undoes the drag that FlapRoutine puts on the chest. The old routine also has to stop before a
  // new move begins, or both would write the same target.
  bodyFrontRB->angularDrag = 0;
  currentFlapRoutine.Stop();
  currentWingState = state;
  const Quaternion now = jointDrive->settings.targetRotation;
  switch (state) {
    case WingState::TUCKED: tuck = {now}; break;
    case WingState::EXTENDED: extend = {now}; break;
    case WingState::INTIMIDATE: extend = {TuckedPose()}; break;
    case WingState::LOCKED: jointDrive->settings.targetRotation = TuckedPose(); break;
    case WingState::FLAP:
    case WingState::FLUTTER: currentFlapRoutine = Run(FlapRoutine(state == WingState::FLUTTER)); break;
  }
}

void WingController::EachFrame() {
  if (!brainRef || !brainRef->IsInitialized()) return;
  // These two are left to whoever set them. EXTENDED is not, so the mood replaces it on the next
  // frame.
  if (currentWingState == WingState::FLAP || currentWingState == WingState::LOCKED) return;
  const bool flutters = !brainRef->IsStressed() && flutterRequirements.StateValid(*brainRef);
  SetWingState(brainRef->IsSleeping() ? WingState::TUCKED
               : brainRef->IsAngry()  ? WingState::INTIMIDATE
               : flutters             ? WingState::FLUTTER
                                      : WingState::TUCKED);
}

void WingController::EachStep() {
  chain.Repair();
  if (controllerRef->IsDead()) return currentFlapRoutine.Stop();
  if (currentWingState == WingState::TUCKED) Tuck();
  if (currentWingState == WingState::EXTENDED) Extend();
  if (currentWingState == WingState::INTIMIDATE) Flare();
}

Quaternion WingController::TuckedPose() const {
  // An adjustment of 10 about y gives 47.4 on the left and 312.6 on the right, which still add up
  // to 360, so the wings stay mirrored.
  return Quaternion::FromAngles(isLeftWing ? tuckedRotLeft + tuckAdjust : tuckedRotRight - tuckAdjust);
}

void WingController::Ease(Move& move, Quaternion to, float duration) {
  // A finished move no longer writes the target. Its time is capped at the duration, so the last
  // step lands on the final pose.
  if (move.time >= duration) return;
  move.time = std::min(move.time + StepSeconds(), duration);
  jointDrive->settings.targetRotation =
      Quaternion::Slerp(move.from, to, Easing::GetSinusoidalValue(move.time, 0, -1, duration));
}

/// Opens the wings again and again, each time from the tucked pose.
void WingController::Flare() {
  static constexpr float pause = 0.15f;
  // With an extendTime of 0.15 this goes back to 0 and the whole move runs again. With 0.4 it
  // would go back to 0.25 and repeat only the end.
  if (extend.time >= extendTime) extend.time = extendTime - pause;
  Extend();
}

// --- flapping

Routine WingController::FlapRoutine(bool flutter) {
  bodyFrontRB->angularDrag = flapDrag;
  extend = {jointDrive->settings.targetRotation};
  while (extend.time < extendTime) {
    Extend();
    co_await NextStep();
  }
  co_await Seconds(0.15f);

  for (;;) {
    const Quaternion down = (isLeftWing ? flapDownRotLeft : flapDownRotRight).Normalized();
    for (Move stroke{jointDrive->settings.targetRotation}; stroke.time < flapDownTime;) {
      Ease(stroke, down, flapDownTime);
      // Pushes for the first five sixths of the stroke, about 0.21 of 0.25 seconds.
      if (stroke.time <= flapDownTime * 5 / 6) Lift(flutter);
      co_await NextStep();
    }
    // Each wing draws, and the last draw holds for both, so that they stay together.
    beat->GenerateNextFlapUpTime(flutter);
    const Quaternion start = jointDrive->settings.targetRotation;
    for (float time = StepSeconds();; time += StepSeconds()) {
      // Read anew on each step, because the other wing may draw after this one. With a rest of 12
      // and an up time of 0.2, the wing stays tucked until 12 seconds, is halfway in time at 12.1
      // and done at 12.2.
      const float rest = beat->GetFlapWaitTime(), end = rest + beat->GetFlapUpTime();
      const float share = std::min(time - rest, end - rest) / (end - rest);
      jointDrive->settings.targetRotation =
          time < rest
              ? TuckedPose()
              : Quaternion::Slerp(rest > 0 ? TuckedPose() : start, {}, Easing::GetSinusoidalValue(share, 0, -1, 1));
      // Leaves without waiting, so the next down stroke starts within this same step, from the
      // pose just set.
      if (time >= end) break;
      co_await NextStep();
    }
  }
}

void WingController::Lift(bool flutter) {
  const float weight = controllerRef->GetWeightPercentage(mouthRef ? mouthRef->GetCarriedWeight() : 0);
  // A flutter pushes with 1250 * 0.35 = 437.5 N before the weight is counted in.
  bodyFrontRB->AddForceAt({0, flapForce * (flutter ? flutterMultiplier : 1) * weight, 0}, jointDrive->Anchor());
}
