#include "dog/mind/distractions/DistractionBase.h"

#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"

bool DistractionBase::IsRunningBehavior() const {
  return currentRunningBehavior && currentRunningBehavior->IsRunningBehavior();
}

bool DistractionBase::FindNewBehavior() {
  const bool hasStarted = Request();
  if (hasStarted) currentRunningBehavior = ai.GetCurrentBehavior();
  else Done();
  return hasStarted;
}

void DistractionBase::Update() {
  if (!IsRunningBehavior()) Done();
}

bool DistractionBase::RequestFirstOf(FixationType group) {
  return std::ranges::any_of(ai.GetBehaviorsOfGroup(group),
                             [&](Ref<DogBehaviorBase> behavior) { return ai.TryRunBehavior(behavior, nullptr, true); });
}

void DistractionBase::StartOver() {
  ai.ForceInterruptBehavior();
  FindNewBehavior();
}

void DistractionBase::Done() {
  ai.OnDistractionDone(*this);
}
