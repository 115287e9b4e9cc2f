// From the click on a ready egg to the card on which its dog gets a name.
#include "breeding/eggs/Incubator.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/labels/DogNameInput.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

// Counts the other three legs only when the front left one is missing: none of them missing gives
// the first goal, all three give the no-legs goal. A dog that lacks two or three legs in all
// reports neither.
static void ReportLegGoals(const MasterDogGene& gene) {
  using enum GeneticDomRecProperty;
  if (!gene.GetDomRecPropertyStatus(MISSING_FRONT_LEFT_LEG)) return;
  int othersMissing = 0;
  for (const auto leg : {MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG})
    othersMissing += gene.GetDomRecPropertyStatus(leg);
  if (othersMissing == 0) GoalsController::ReportGoalEvent(GoalCondition::HATCH_DOG_MISSING_FRONT_LEFT_LEG);
  if (othersMissing == 3) GoalsController::ReportGoalEvent(GoalCondition::HATCH_DOG_NO_LEGS);
}

// WING_ISSUES must hold for a missing side to count. No side missing gives WINGS, one gives
// ONE_WING, and two give nothing. The counter is set to 1 only while it is 0, so later winged pups
// don't raise it here.
static void ReportWingGoals(const MasterDogGene& gene) {
  using enum GeneticDomRecProperty;
  if (gene.object->Get<DogLooks>()->chosenWingType == WingType::NO_WINGS) return;
  int missing = 0;
  for (const auto wing : {MISSING_LEFT_WING, MISSING_RIGHT_WING})
    missing += gene.GetDomRecPropertyStatus(WING_ISSUES) && gene.GetDomRecPropertyStatus(wing);
  const GoalCondition goal = missing == 1 ? GoalCondition::ONE_WING : GoalCondition::WINGS;
  if (missing < 2 && GoalsController::GetCounterForCondition(goal) == 0) GoalsController::SetGoalEvent(goal, 1);
}

void Incubator::TryToHatch() {
  const auto dogs = Global<DogRegistration>();
  // Dogs that are still loading count too. With a maxDogs of 10, an egg hatches while there are 9,
  // and at 10 it stays ready for a later click.
  if (dogs->GetNumberOfOwnedAndLoadingDogsMinusGhosts() >= dogs->maxDogs) {
    const auto message = Make(worldMessageBlueprint, spawnTransform->Position() + messageOffset)->Get<WorldMessage>();
    message->SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_NOMOREDOGS"));
    message->SetFadeTime(1.5f);
    return;
  }
  // Leaving Ready first makes a further click open the window instead of hatching the same egg
  // twice.
  Enter(State::Hatching);
  Run(DogSpawnRoutine());
}

Routine Incubator::DogSpawnRoutine() {
  LockBackground(true);
  const Vector3 place = spawnTransform->Position();
  const auto puff = Make(dogSpawnParticles, place)->Get<ObjectSpawnParticles>();
  DogRequest pup{.customDogAge = DogAge::PUPPY, .customFloraPool = currentlyIncubatedEgg.floraPool};
  // Without a genome in the egg, the request's own dogGene is left as it was made.
  if (!currentlyIncubatedEgg.associatedGene.dogGene.empty()) pup.dogGene = currentlyIncubatedEgg.associatedGene;
  puff->SetSpawnNewDog(std::move(pup));
  if (const auto box = object->Get<BoundingBoxComponent>()) puff->SetExpectedRoom(box->GetRoomUID(false));
  puff->SetAttachToSpawnedDog();
  // The incubator can be gone by the time the dog exists, so the callback holds a Ref and checks
  // it.
  puff->SetSpawnCallback([self = Ref(this)](Ref<Object> dog) {
    if (self) self->OnNewDogCreated(dog);
  });
  object->world.Get<Sound>().PlayAt(incubatorSmokePuffSound, place);
  co_await Seconds(0.15f);
  Make(confettiParticles, place);
}

void Incubator::OnNewDogCreated(Ref<Object> dog) {
  // A failed spawn turns the egg back to Ready, so that it can be clicked again; it was never
  // cleared from currentlyIncubatedEgg.
  Enter(dog ? State::Empty : State::Ready);
  if (!dog) return LockBackground(false);
  object->world.Get<Sound>().PlayWith(incubatorHatchSound, dog->Get<LegController>()->bodyFront);
  Run(OnNewDogCreatedRoutine(dog));
}

Routine Incubator::OnNewDogCreatedRoutine(Ref<Object> dog) {
  dog->Get<DoggyBrain>()->SetDogHatchedFromEgg(true);
  dog->Get<DogIndicatorController>()->DisableEntireIndicator();
  if (TutorialController::IsTutorialActive()) TutorialController::OnDogHatched();
  // The ID is taken before the wait because the dog's object may not outlast it; the name input
  // needs only the ID.
  const uint64_t dogID = Global<DogRegistration>()->GetIDFromDog(dog);
  const Ref<MasterDogGene> gene = dog->Get<MasterDogGene>();
  ReportLegGoals(*gene);
  ReportWingGoals(*gene);
  co_await Seconds(1);

  LockBackground(false);
  DogNameInput::Open(object->world, dogID);
  GoalsController::ReportGoalEvent(GoalCondition::HATCH_EGG);
  if (gene) gene->CheckGeneticGoals();  // a pup that found no place is in the storage by now
}

void Incubator::LockBackground(bool locks) {
  // Acts only when the lock changes, so repeated calls, such as the one in Disabled, don't release
  // it twice. While the world is ending the flag still changes, but the HUD is left alone.
  if (std::exchange(locksBackground, locks) == locks || object->world.CurrentEnding() != Ending::None) return;
  const auto hud = GlobalIfAny<GUIManagerPens>();
  if (hud && locks) hud->DisableBG(LockReason::EGG_HATCH, false, true);
  else if (hud) hud->EnableBG(LockReason::EGG_HATCH);
}
