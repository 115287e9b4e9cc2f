/*
 * Drops the dog limp, lets it howl once it has toppled, and after witnessTime offers mourning to
 * the other registered dogs. RequestDeathKnell resets the flags, EachStep sets off the howl and
 * the notice once each, and RequestStopDeathKnell ends the act. Lying can outlast the act: after a
 * natural end with dog death enabled, isLying stays set until GetUpAgain.
 */
#include "dog/actions/voice/DeathKnellBehavior.h"

#include "dog/actions/voice/HowlBehavior.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "persistence/settings/GameSettings.h"

COMPONENT(DeathKnellBehavior)

void DeathKnellBehavior::RequestDeathKnell() {
  if (!Accept({}, "Attempting to let out a death knell but we're already doing so.")) return;
  currentTime = 0;
  startedNoise = hasRegisteredWitnesses = false;
  mouthRef->DropObject();
  isLying = true;
  GoLimp();
  Mind().SetAbsent(true);
  controllerRef->walkControllerRef->RemoveFacingTarget();
}

void DeathKnellBehavior::RequestStopDeathKnell(bool natural) {
  if (!End()) return;
  if (startedNoise) object->Get<HowlBehavior>()->RequestStop();
  if (!natural || !GameSettings::dogDeathEnabled) GetUpAgain();
}

void DeathKnellBehavior::GetUpAgain() {
  // The exchange lets a second call do nothing, so limpness and absence are undone once for each
  // knell.
  if (!std::exchange(isLying, false)) return;
  EndLimp();
  Mind().SetAbsent(false);
}

void DeathKnellBehavior::EachStep() {
  if (!IsRunning()) return;
  currentTime += StepSeconds();
  // The first step in which KnockOver returns false starts the howl; the flag keeps later steps
  // from starting another.
  if (!KnockOver() && !std::exchange(startedNoise, true)) object->Get<HowlBehavior>()->RequestHowl();
  if (currentTime > witnessTime && !std::exchange(hasRegisteredWitnesses, true)) TellWitnesses();
}

void DeathKnellBehavior::TellWitnesses() const {
  if (const auto dogs = GlobalIfAny<DogRegistration>())
    for (const Ref<Object>& dog : dogs->GetAllDogs())
      if (dog && dog != object) MindLink(*dog).OfferMourning(*object);
}
