#include "dog/mind/distractions/Urges.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"

// --- needs

DistractionNeed::DistractionNeed(DogAI& ai, float weight, Need need)
    : DistractionBase(
          "Need : " + NameOf(need), ai, weight,
          need == Need::Hunger || need == Need::Energy ? DistractionPriority::HIGH : DistractionPriority::MEDIUM),
      needToSatisfy(need) {}

bool DistractionNeed::Request() {
  return ai.FindNewNeedBehavior(needToSatisfy, true);
}

void DistractionNeed::Update() {
  const DoggyBrain& brain = ai.Brain();
  if (!IsRunningBehavior()) {
    if (brain.GetCurrentNeed() == needToSatisfy) FindNewBehavior();
    else Done();
    return;
  }
  // It may get too tired on its way to bed.
  if (needToSatisfy == Need::Energy && !brain.IsSleeping() && !currentRunningBehavior->InternalStartConditionsMet())
    StartOver();
}

// --- errands

void DistractionErrand::CutWalkShort(bool isImpatient) {
  if (setToImmediate || !ai.object->Get<LegController>()->IsWalking()) return;
  if (!isImpatient && !ai.Brain().IsHungry() && !ai.Brain().IsTired()) return;
  if (currentRunningBehavior->IsReserveBehavior()) return StartOver();  // what it was going to use is not here
  setToImmediate = true;
  ai.object->Get<WalkController>()->FinishPathPrematurely();
}

void DistractionPoop::Update() {
  if (!IsRunningBehavior()) Done();
  else if (!currentRunningBehavior->InternalStartConditionsMet()) StartOver();
  else CutWalkShort(false);
}

bool DistractionLayEggs::Request() {
  return RequestFirstOf(layCapsuleInstead ? FixationType::LAY_CAPSULE : FixationType::LAY_EGGS);
}

void DistractionLayEggs::Update() {
  if (!IsRunningBehavior()) return Done();
  timePassed += ai.object->world.clock.frame;
  CutWalkShort(timePassed >= timeAllowed);
}
