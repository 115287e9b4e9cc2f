/*
 * The tutorial is active in the states before FINISHED, unless a CheatEngine is there and has it
 * switched off.
 */
#include "progression/TutorialController.h"

#include "core/CheatEngine.h"

bool TutorialController::IsTutorialActive() {
  const bool isEnabled = !CheatEngine::cheatRef || CheatEngine::cheatRef->tutorialEnabled;
  return isEnabled && currentState < TutorialState::FINISHED;
}
