#include "progression/tutorial/TutorialController.h"

#include "core/cheats/CheatEngine.h"

bool TutorialController::IsTutorialActive() {
  const bool isEnabled = !CheatEngine::cheatRef || CheatEngine::cheatRef->tutorialEnabled;
  return isEnabled && currentState < TutorialState::FINISHED;
}
