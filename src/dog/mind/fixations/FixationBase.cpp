#include "dog/mind/fixations/FixationBase.h"

#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"

bool FixationBase::IsRunningBehavior() const {
  return currentRunningBehavior && currentRunningBehavior->IsRunningBehavior();
}

void FixationBase::Update(float seconds) {
  static constexpr int mostInVain = 3;
  currentFixationTime += seconds;
  if (IsRunningBehavior()) {
    startsInVain = 0;
    return;
  }
  if (IsTimeUp() || startsInVain++ == mostInVain || !FindNewBehavior()) return ai.OnFixationDone();
  currentRunningBehavior = ai.GetCurrentBehavior();
}
