#include "dog/mind/fixations/FixationBase.h"

#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"

bool FixationBase::IsRunningBehavior() const {
  return currentRunningBehavior && currentRunningBehavior->IsRunningBehavior();
}

void FixationBase::Update(float seconds) {
  currentFixationTime += seconds;
  if (IsRunningBehavior()) return;
  if (IsTimeUp() || !FindNewBehavior()) return ai.OnFixationDone();
  currentRunningBehavior = ai.GetCurrentBehavior();
}
