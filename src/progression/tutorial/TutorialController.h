#pragma once
#include "progression/tutorial/TutorialState.h"

/// Leads the player through his first game. There is nothing to lead him through yet, so it counts as finished.
class TutorialController {
 public:
  static inline TutorialState currentState = TutorialState::FINISHED;
  static bool IsTutorialActive();
};
