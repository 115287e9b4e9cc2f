#include "progression/tutorial/TutorialController.h"

#include "core/cheats/CheatEngine.h"
#include "home/DogHome.h"
#include "progression/goals/GoalsController.h"

bool TutorialController::IsTutorialActive() {
  const bool isEnabled = !CheatEngine::cheatRef || CheatEngine::cheatRef->tutorialEnabled;
  return isEnabled && currentTutorialState < TutorialState::FINISHED;
}

void TutorialController::ResetTutorial() {
  currentTutorialState = TutorialState::WELCOME_CONVO;
  initialEggCollected = false;
}

// Stand-in: a new game gets its first dog and is past the tutorial at once.
void TutorialController::RunCurrentState() {
  if (!IsTutorialActive()) return;
  currentTutorialState = TutorialState::FINISHED;
  if (const auto home = Global<DogHome>()) home->TrySpawnDog();
  GoalsController::SetGoalEvent(GoalCondition::COMPLETE_TUTORIAL, 1);
}
