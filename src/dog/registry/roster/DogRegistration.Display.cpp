// Dogs that screens show.
#include "dog/registry/roster/DogRegistration.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/labels/DogIndicatorController.h"

// Needs no registry, so DogCreation can call it for a dog made without one. The mind may be
// absent; the other components asked for by name must be there.
void DogRegistration::MakeDogSuitableForUIDisplay(Object& dog) {
  if (const auto mind = dog.Get<DogAI>()) mind->SetEnabled(false);
  dog.Get<DoggyBrain>()->SetIsDisplayDog();
  dog.Get<DogIndicatorController>()->Disable();
  dog.Get<DogNoises>()->SetVocalizationAllowed(false);
  dog.Get<DogEggLayingController>()->Disable();
  for (const Ref<WingController>& wing : dog.GetAllBelow<WingController>())
    wing->SetWingState(WingController::WingState::FLAP);

  // Its legs stay as they were built, so that it stands on nothing; head, ears and tail go on moving.
  LegController& hub = *dog.Get<LegController>();
  // Collects the two trunk segments and whatever has a body on the legs. Bodies left out of this
  // list remain movable.
  std::vector<Ref<Body>> still{hub.bodyFront->Get<Body>(), hub.bodyBack->Get<Body>()};
  for (const LegStructure& leg : hub.GetAllLegStructures())
    std::ranges::copy(leg.legHolder->GetAllBelow<Body>(), std::back_inserter(still));
  for (const Ref<Body>& body : still) {
    // Takes back for these bodies what SetRBGravStatus(true) set a moment before. Gravity may stay
    // on, as it does not move a kinematic body.
    body->detection = Detection::ContinuousSpeculative;
    body->isKinematic = true;
  }
  hub.Disable();
}
