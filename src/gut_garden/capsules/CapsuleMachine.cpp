/*
 * Fills a machine with capsules that hold dogs, and lets them out when its crank is clicked. A new
 * dog is put into storage and its record into a hidden capsule, which waits in a queue until
 * SpawnCapsules shows it. Capsules still in the queue count as contained, so expelling waits for
 * them too.
 */
#include "gut_garden/capsules/CapsuleMachine.h"

#include "dog/registry/roster/DogRegistration.h"
#include "gut_garden/capsules/Capsule.h"
#include "home/DogHome.h"

COMPONENT(CapsuleMachine)

// --- filling

void CapsuleMachine::SpawnDogCapsule() {
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  // The dog may arrive after the machine is gone: it is stored all the same, but no capsule is
  // made.
  const auto Pack = [dogs, self = Ref(this)](Ref<Object> dog) {
    if (!dog) return;
    const uint64_t dogID = dogs->GetIDFromDog(dog);
    dogs->StoreDog(dogID);
    if (self) self->SpawnCapsule(*dogs->GetSaveableDogFromID(dogID));
  };
  dogs->RequestNewDog({.pos = backstage, .callback = Pack, .randomGenome = true});
}

void CapsuleMachine::SpawnCapsule(const SaveableDog& containedDog) {
  const Ref<Object> capsule = Global<DogHome>()->TrySpawnItem(capsuleBlueprint, capsuleSpawner->Position(), {}, false);
  capsule->Get<Capsule>()->SetContainedDog(containedDog);
  capsule->Deactivate();
  containedCapsules.push_back(capsule);
  capsulesToSpawn.push_back(capsule);
}

void CapsuleMachine::SpawnCapsules() {
  if (capsulesToSpawn.empty()) return;
  // Counts the seconds since the last capsule; capsuleSpawnRate is the wait between two, not a
  // rate. Time with an empty queue does not count.
  currentSpawnRate += FrameSeconds();
  if (currentSpawnRate < capsuleSpawnRate) return;
  currentSpawnRate = 0;
  if (const Ref<Object> capsule = capsulesToSpawn.front()) {
    capsule->SetPosition(capsuleSpawner->Position());
    capsule->Activate();
  }
  capsulesToSpawn.pop_front();
}

void CapsuleMachine::Removed() {
  for (const Ref<Object>& hidden : capsulesToSpawn)
    if (hidden) DogRegistration::SafeDestroy(hidden);
}

// --- emptying

bool CapsuleMachine::ContainsCapsules() const {
  return std::ranges::any_of(containedCapsules, [](const Ref<Object>& capsule) { return bool(capsule); });
}

void CapsuleMachine::OnCrankClicked() {
  // A click while capsules are coming out ends that and closes the gate.
  if (expelRoutine || !ContainsCapsules()) OnExpelFinished();
  else expelRoutine = Run(ExpelCapsules());
}

Routine CapsuleMachine::ExpelCapsules() {
  capsuleBlocker->Deactivate();
  while (ContainsCapsules()) co_await Seconds(0.1f);
  capsuleBlocker->Activate();
}

void CapsuleMachine::OnExpelFinished() {
  expelRoutine.Stop();
  // A routine that was stopped never reaches its own last line, so the blocker has to come back
  // here.
  capsuleBlocker->Activate();
}

void CapsuleMachine::AgitateCapsules() {
  if (!expelRoutine) return;
  const Quaternion turn = Quaternion::About({0, 1, 0}, agitationTurnRate * StepSeconds());
  agitationRod->SetLocalRotation(agitationRod->LocalPose().rotation * turn);
}
