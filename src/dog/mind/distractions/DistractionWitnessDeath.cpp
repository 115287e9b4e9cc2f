#include "dog/mind/distractions/DistractionWitnessDeath.h"

#include "core/util/ListUtil.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/World.h"

/// A dog that cannot howl just now is moved all the same.
bool DistractionWitnessDeath::Request() {
  TryToHowl();
  return true;
}

void DistractionWitnessDeath::Update() {
  if (!hasHowled) return dyingDogBrain ? TryToHowl() : Done();
  if (IsRunningBehavior()) return;
  currentRunningBehavior = nullptr;
  if (partsToEat) return ConsumeDogParts();
  afterHowlTimer -= ai.object->world.clock.step;
  if (afterHowlTimer <= 0) Done();
}

void DistractionWitnessDeath::TryToHowl() {
  hasHowled = RequestFirstOf(FixationType::HOWL);
  if (!hasHowled) return;
  currentRunningBehavior = ai.GetCurrentBehavior();
  if (dyingDogBrain) dyingDogBrain->RegisterWitness(ai.GetDogID());
}

void DistractionWitnessDeath::ConsumeDogParts() {
  std::erase_if(*partsToEat, [](const Ref<Object>& part) { return !part; });
  if (partsToEat->empty()) return Done();
  const Ref<Object> part = ListUtil::GetRandomElement(*partsToEat, ai.object->world.random);
  if (ai.FindNewNeedBehavior(Need::Hunger, true, part)) currentRunningBehavior = ai.GetCurrentBehavior();
  else Done();
}
