/*
 * Runs the breeding screen as a state machine whose widgets are all switched in Enter. A cross
 * waits for the controller's signal that the litter is complete, is revealed, and ends in Results,
 * from where the player goes on to Crossing or Keeping. Crossing leads to the next litter, while
 * keeping a pup or confirming the way home ends in Leaving. Initialize must run before
 * InitializeBreeding, since it finds the controller and listens to its signals. Enter empties the
 * slots, so a picked pup has to be read before the state changes.
 */
#include "breeding/center/BreedingGUI.h"

#include "breeding/center/BreedingController.h"
#include "breeding/center/PupSlot.h"
#include "breeding/show/FinalPupSequence.h"
#include "engine/scene/IfHere.h"
#include "engine/sound/Sound.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/hud/GUIManagerPens.h"
#include "port/VideoRewards.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"

COMPONENT(BreedingGUI)

void BreedingGUI::Play(const std::string& sound) const {
  object->world.Get<Sound>().Play(sound);
}

// --- arriving

void BreedingGUI::Created() {
  Global<GUIManagerPens>()->DisableBG(LockReason::BREEDING_GUI);
  // The reward may come at a moment when no crossing can open. It is then only remembered, and
  // Enter tries again when the results show.
  VideoRewards::crossingEarned.Listen(this, [this](bool& isOpened) {
    hasEarnedCrossing = true;
    GenNewDog();
    // GenNewDog clears the flag just when it opens the crossing, so the flag tells the sender
    // whether that happened.
    isOpened = !hasEarnedCrossing;
  });
}

void BreedingGUI::Initialize() {
  // This works before the controller is found, because Enter returns before using it in a state
  // that asks nothing.
  Enter(State::Waiting);
  breedingControllerRef = object->world.FindComponent<BreedingController>();
  if (!breedingControllerRef) return Log::Error("No breeding controller found!");
  breedingControllerRef->crossBegun.Listen(this, [this] { Enter(State::Waiting); });
  breedingControllerRef->litterComplete.Listen(this, [this] { OnAllDogsSpawned(); });
}

void BreedingGUI::InitializeBreeding(const SaveableDog& initialDogA, const SaveableDog& initialDogB) {
  // Copies are kept for the whole visit: the egg takes its flora from these two, however many
  // generations lie between.
  initialBreedingDogA = initialDogA;
  initialBreedingDogB = initialDogB;
  const auto hud = Global<GUIManagerPens>();
  hud->ShowBreedingPenGUI();
  hud->EnableBG(LockReason::BREEDING_GUI);
  if (!breedingControllerRef) return;
  breedingControllerRef->BreedSelectedDogs(initialDogA.dogGene, initialDogB.dogGene, false);
  GoalsController::ReportGoalEvent(GoalCondition::BREED_DOGS, 1);
}

// --- the states

void BreedingGUI::Enter(State newState) {
  using enum State;
  state = newState;
  // Clearing a slot also ends its wait for a pup, so no selection stays open into the next state.
  for (const Ref<PupSlot>& slot : {slotA, slotB, slotFinal}) slot->Clear(false);
  const bool isChoosing = state == Crossing || state == Keeping, isAsking = isChoosing || state == Results;
  generationHolder->Activate(isAsking || state == Revealing);
  stabilityHolder->Activate(isAsking);
  modeButtons->Activate(state == Results);
  breedingSelectors->Activate(state == Crossing);
  finalSelector->Activate(state == Keeping);
  backButton->Activate(isChoosing);
  goHomeButton->Activate(state != Leaving);
  globalBlocker->Activate(state == Leaving);

  prompt->object->Deactivate();  // so that it pops in anew
  // Waiting, Revealing and Leaving stop here, with the prompt hidden and the two mode buttons left
  // as they were.
  if (!isAsking) return;
  const int pups = breedingControllerRef->GetLitterSize();
  // A cross needs two pups and keeping needs one, so a litter of one can only be kept.
  crossModeButton->isUsable = pups >= 2;
  keepModeButton->isUsable = pups >= 1;
  prompt->term = state == Crossing  ? "GUI/GUI_BREEDSIM_SELECTDOGS"
                 : state == Keeping ? "GUI/GUI_BREEDSIM_SELECTRESULT"
                 : pups == 0        ? "GUI/GUI_BREEDSIM_NOBODY"
                                    : "GUI/GUI_BREEDSIM_CROSSORSELECT";
  prompt->object->Activate();
  // Comes last, since GenNewDog relies on the button set above for this litter. If a crossing was
  // earned, it calls Enter again with Crossing, and that inner call stops at its state check.
  GenNewDog();
}

void BreedingGUI::EachFrame() {
  if (!breedingControllerRef || state == State::Leaving) return;
  generationText->text =
      FillPlaceholder(TextOfTerm("GUI/GUI_BREEDSIM_GEN"), std::to_string(breedingControllerRef->GetGeneration()));
  // The slots do not report their changes, so they are asked each frame.
  breedingButton->isUsable = slotA->Pup() && slotB->Pup();
  finalSelectionButton->isUsable = slotFinal->Pup();
  UnsettleMusic();
}

void BreedingGUI::OnBackButtonPressed() {
  if (state != State::Crossing && state != State::Keeping) return;
  Play(categoryBackSound);
  Enter(State::Results);
}

// --- crossing again

void BreedingGUI::OnSwitchToDogBreedingButtonPressed() {
  // This only asks for the video; the crossing opens when crossingEarned is raised.
  Play(continueButtonSound);
  Log::Info("点击了杂交狗狗");
  if (VideoRewards::Instance) VideoRewards::Instance->ShowVideo(VideoRewards::Reward::Crossing);
}

/// Opens a crossing that was earned, if this is the time for it.
void BreedingGUI::GenNewDog() {
  // If any condition fails the flag stays set, so an earned crossing is not lost by coming too
  // early.
  if (!hasEarnedCrossing || state != State::Results || !crossModeButton->isUsable) return;
  hasEarnedCrossing = false;
  Enter(State::Crossing);
  slotA->BeginChoosing();
}

void BreedingGUI::OnBreedDogsButtonPressed() {
  if (!slotA->Pup() || !slotB->Pup()) return Log::Error("Missing valid dog ID!");
  Play(breedButtonSound);
  breedingControllerRef->BreedSelectedDogs(slotA->Pup()->dogGene, slotB->Pup()->dogGene, true);
  // The next litter's stability is not shown yet, so this is still the value of the litter the two
  // parents come from.
  if (previousStability <= 0) GoalsController::ReportGoalEvent(GoalCondition::UNSTABLE_CROSSBREED, 1);
}

// --- keeping one

void BreedingGUI::OnSwitchToDogSelectionButtonPressed() {
  if (state != State::Results) return;
  Play(continueButtonSound);
  Enter(State::Keeping);
  slotFinal->BeginChoosing();
}

void BreedingGUI::OnSelectFinalDogButtonPressed() {
  if (state == State::Leaving) return;  // one egg a visit
  if (!slotFinal->Pup()) return Log::Error("No valid final dog selected!");
  // The reference is to the registry's record, and must be taken before Enter: the slot forgets
  // its pup there, and Pup() would return null.
  const SaveableDog& pup = *slotFinal->Pup();
  Enter(State::Leaving);
  breedingControllerRef->AddFinalEggToInventory(pup, initialBreedingDogA, initialBreedingDogB);
  object->Get<FinalPupSequence>()->Start(pup, initialBreedingDogA, initialBreedingDogB);
}

// --- leaving without an egg

void BreedingGUI::OnExitButtonPressed() {
  // Keeps a second prompt from being stacked on the first, as the reveal of an empty litter also
  // calls this.
  if (openPrompt || state == State::Leaving) return;
  openPrompt = object->world.Make(goHomePrompt);
  openPrompt->Get<GenericChoicePopup>()->SetPopupInfo(
      TextOfTerm("GUI/GUI_BREEDSIM_GOHOME"), TextOfTerm("GUI/GUI_BREEDSIM_LEAVEEARLY"),
      IfHere(this, [this] { ConfirmGoHome(); }), IfHere(this, [this] { Play(cancelLeaveEarlySound); }), true);
}

void BreedingGUI::ConfirmGoHome() {
  Play(confirmLeaveEarlySound);
  // A reveal still running would otherwise put the screen back into Results after it had begun to
  // leave.
  revealRoutine.Stop();
  Enter(State::Leaving);
  Global<GUIManagerPens>()->DisableBG(LockReason::BREEDING_GUI, false, false);
  if (breedingControllerRef) breedingControllerRef->RemoveLitter();
  Global<SceneManagerBase>()->GoHome(false, true);
}
