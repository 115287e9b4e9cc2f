#include "progression/tutorial/TutorialController.h"

#include "core/cheats/CheatEngine.h"
#include "dog/registry/roster/DogRegistration.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialGuide.h"

using enum TutorialState;

/// The guide, if the tutorial is in that state.
static Ref<TutorialGuide> GuideIn(TutorialState state) {
  return TutorialController::GetCurrentState() == state ? GlobalIfAny<TutorialGuide>() : nullptr;
}

static void TellBuildPrompts(const std::function<void(BuildPrompt&)>& tell) {
  const auto guide = GlobalIfAny<TutorialGuide>();
  if (!guide) return;
  tell(guide->dispenser);
  tell(guide->incubator);
}

// --- the states

bool TutorialController::IsTutorialActive() {
  const bool isEnabled = !CheatEngine::cheatRef || CheatEngine::cheatRef->tutorialEnabled;
  return isEnabled && currentTutorialState < FINISHED;
}

void TutorialController::ResetTutorial() {
  currentTutorialState = WELCOME_CONVO;
  initialEggCollected = false;
  waitingForBreedingGUIToOpen = false;
}

void TutorialController::RunCurrentState() {
  if (const auto guide = IsTutorialActive() ? GlobalIfAny<TutorialGuide>() : nullptr)
    guide->Enter(currentTutorialState);
}

void TutorialController::AdvanceCurrentState() {
  if (const auto guide = GlobalIfAny<TutorialGuide>()) guide->Leave();
  currentTutorialState = std::min(TutorialState(int(currentTutorialState) + 1), FINISHED);
  RunCurrentState();
}

void TutorialController::TutorialComplete() {
  AdvanceCurrentState();
  GoalsController::SetGoalEvent(GoalCondition::COMPLETE_TUTORIAL, 1);  // only now does it count
}

void TutorialController::OnSceneChange() {
  if (const auto guide = GlobalIfAny<TutorialGuide>()) guide->StopTutorialStepper();
}

// --- dogs

void TutorialController::OnDogNamed() {
  if (GuideIn(NEW_DOG_CONVO) || GuideIn(INCUBATOR_USE_PROMPT)) AdvanceCurrentState();
}

void TutorialController::OnDogStorageScreenOpened() {
  if (const auto guide = GuideIn(DOG_STORAGE_OPEN_WAIT)) guide->ExplainStorage();
}

void TutorialController::OnDogStorageScreenClosed() {
  if (!GuideIn(DOG_STORAGE_CLOSE_WAIT)) return;
  if (Global<DogRegistration>()->GetNumberOfOwnedAndLoadingDogsMinusGhosts() > 0) AdvanceCurrentState();
}

void TutorialController::OnFoodDispensed(const Ref<Object>& food) {
  if (const auto guide = GuideIn(FEED_DOG_PROMPT)) guide->arrows.PointAtFood(food);
}

void TutorialController::OnCocoonCreated() {
  if (GuideIn(MUTATION_PROMPT)) AdvanceCurrentState();
}

void TutorialController::OnDogMutationFinished() {
  if (GuideIn(MUTATION_WAIT)) AdvanceCurrentState();
}

void TutorialController::OnDogHatched() {
  if (const auto guide = GuideIn(INCUBATOR_USE_PROMPT)) guide->Leave();
}

// --- building

void TutorialController::OnEnterStandardMode() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.Refresh(); });
}

void TutorialController::OnEnterPlacementMode() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.Refresh(); });
}

void TutorialController::OnDecorateKnobChanged() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.Refresh(); });
}

void TutorialController::OnUtilitiesTabVisible() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.SetTabVisible(true); });
}

void TutorialController::OnUtilitiesTabHidden() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.SetTabVisible(false); });
}

void TutorialController::OnPlacementStart(const RoomCustomizationObject& entry) {
  TellBuildPrompts([&](BuildPrompt& prompt) { prompt.SetHeld(&entry); });
}

void TutorialController::OnPlacementEnd() {
  TellBuildPrompts([](BuildPrompt& prompt) { prompt.SetHeld(nullptr); });
}

void TutorialController::OnObjectPlaced(const PlacedObjectInfo& info) {
  TellBuildPrompts([&](BuildPrompt& prompt) { prompt.OnObjectPlaced(info); });
}

void TutorialController::OnObjectRemoved(const PlacedObjectInfo& info) {
  TellBuildPrompts([&](BuildPrompt& prompt) { prompt.OnObjectRemoved(info); });
}

// --- the first egg

void TutorialController::ReportEggCollected() {
  const auto guide = GlobalIfAny<TutorialGuide>();
  if (std::exchange(initialEggCollected, true) || !guide || !GlobalIfAny<GUIManagerPens>()) return;
  guide->Say({ScriptLocalization::Tutorial::TUT_0200_FOUNDEGG()}, [guide] {
    waitingForBreedingGUIToOpen = true;
    guide->DestroyCurrentPopUp();
    Global<GUIManagerPens>()->SetBreedingArrowVis(true);
  });
}

void TutorialController::OnBreedingGUIOpened() {
  const auto guide = GlobalIfAny<TutorialGuide>();
  if (!guide || !std::exchange(waitingForBreedingGUIToOpen, false)) return;
  Global<GUIManagerPens>()->SetBreedingArrowVis(false);
  guide->Say(
      {ScriptLocalization::Tutorial::TUT_0210_CROSSBREED()}, [guide] { guide->DestroyCurrentPopUp(); }, false);
}
