/*
 * Moves the machine by three means: its position for the rise, animator flags for the gears and
 * the shaking, and joint targets for ears and arms. Those targets are only aims, which the physics
 * then follows. SmashRoutine is the long act: it takes the arms through the raised and smashed
 * poses and lowers the egg meanwhile.
 */
#include "breeding/show/DogBreedingMachine.h"

#include "engine/drawing/effects/Particles.h"
#include "engine/drawing/meshes/Animator.h"
#include "engine/physics/Joint.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"

COMPONENT(DogBreedingMachine)

void DogBreedingMachine::Created() {
  // The built place must be noted first, since SetRisen measures from it. With the default offset,
  // a share of 0.25 puts the machine 24 below that place.
  startingPos = object->LocalPose().position;
  SetRisen(0);
}

void DogBreedingMachine::SetRisen(float share) {
  object->SetLocalPosition(startingPos + startingOffset * (1 - share));
}

void DogBreedingMachine::SetVibrate(bool on) {
  animatorRef->Set(vibrateBool, on);
}

void DogBreedingMachine::StartGearMovement() {
  animatorRef->Set(movementStartBool, true);
}

void DogBreedingMachine::SetFastGears(bool on) {
  animatorRef->Set(fastGearsBool, on);
}

// --- ears

void DogBreedingMachine::TurnEars(Vector3 angles) {
  leftEarJoint->settings.targetRotation = rightEarJoint->settings.targetRotation = Quaternion::FromAngles(angles);
}

// Fifty flaps of 0.2 s last 10 s, a little longer than the three blows that run beside them.
Routine DogBreedingMachine::EarFlapRoutine() {
  for (int flap = 0; flap < 50; ++flap) {
    TurnEars(raisedEarRotation);
    co_await Seconds(0.1f);
    TurnEars(loweredEarRotation);
    co_await Seconds(0.1f);
  }
}

// --- arms

void DogBreedingMachine::AimArms(Arms from, Arms to, float share) {
  leftArmControlJoint->settings.targetRotation = Quaternion::Slerp(from.left, to.left, share);
  rightArmControlJoint->settings.targetRotation = Quaternion::Slerp(from.right, to.right, share);
}

Routine DogBreedingMachine::SwingRoutine(Arms from, Arms to, float seconds) {
  for (float passed = 0; passed < seconds;) {
    co_await NextStep();
    passed += StepSeconds();
    // The clamp makes the last step land exactly on `to`, whatever the length of a step.
    AimArms(from, to, std::min(passed / seconds, 1.f));
  }
}

Routine DogBreedingMachine::SmashRoutine(Ref<Object> eggRef, Routine interlude) {
  static constexpr float raiseSeconds = 5, smashSeconds = 0.25f, releaseSeconds = 1;
  const Arms lowered;
  const Arms raised{Quaternion::FromAngles(raisedArmRotationLeft), Quaternion::FromAngles(raisedArmRotationRight)};
  const Arms smashed{Quaternion::FromAngles(smashedArmRotationLeft), Quaternion::FromAngles(smashedArmRotationRight)};

  const Vector3 eggStart = eggRef->LocalPose().position;
  for (float share = 0; share < 1;) {
    co_await NextStep();
    share = std::min(share + StepSeconds() / raiseSeconds, 1.f);
    AimArms(lowered, raised, share);
    // Slows down towards the end: at half the time the egg has sunk three quarters of the offset.
    // It has to start that offset above its place.
    eggRef->SetLocalPosition(eggStart - startingEggOffset * (share * (2 - share)));
  }
  co_await Seconds(1.5f);
  object->world.Get<Sound>().Play(windUpSound);
  co_await std::move(interlude);

  SetFastGears(true);
  Run(EarFlapRoutine());
  co_await Seconds(1);
  for (int smash = 0; smash < 3; ++smash) {
    co_await SwingRoutine(raised, smashed, smashSeconds);
    for (const Ref<Particles>& burst : smashParticles) burst->Play();
    eggRef->Get<Animator>()->Play("Squashed");
    object->world.Get<Sound>().Play(smashSound);
    co_await Seconds(0.5f);
    co_await SwingRoutine(smashed, raised, releaseSeconds);
    co_await Seconds(1);
  }
}
