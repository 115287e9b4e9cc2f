#include "dog/mind/distractions/Distractions.h"

#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"

// --- a certain template

DistractionByName::DistractionByName(std::string name, DogAI& ai, float weight, Ref<DogBehaviorBase> behavior,
                                     Ref<Object> target, DistractionPriority priority)
    : DistractionBase(std::move(name), ai, weight, priority), behavior(behavior), target(target) {}

DistractionByName::DistractionByName(std::string name, DogAI& ai, float weight, Ref<DogBehaviorBase> behavior,
                                     Ref<Object> target)
    : DistractionByName(std::move(name), ai, weight, behavior, target, DistractionPriority::LOW) {
  if (behavior) ScaleWeight(ai.Brain().GetReinforcementMultiplierForBehaviorTargetCombo(*behavior, target));
}

bool DistractionByName::Request() {
  return ai.TryRunBehavior(behavior, target, true);
}

DistractionBarf::DistractionBarf(DogAI& ai, float weight)
    : DistractionByName("Barf", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::BARF), nullptr,
                        DistractionPriority::HIGH) {}

DistractionChoke::DistractionChoke(DogAI& ai, float weight)
    : DistractionByName("Choke", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::CHOKE_ON_FOOD), nullptr,
                        DistractionPriority::HIGH) {}

DistractionSleepImmediately::DistractionSleepImmediately(DogAI& ai, float weight)
    : DistractionByName("SleepImmediately", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::SLEEP_IMMEDIATELY),
                        nullptr, DistractionPriority::HIGH) {}

DistractionMoveAwayFromDogs::DistractionMoveAwayFromDogs(DogAI& ai, float weight)
    : DistractionByName("MoveAwayFromDogs", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::GET_AWAY_FROM_DOGS),
                        nullptr, DistractionPriority::MEDIUM) {
  ScaleWeight(ai.Brain().GetReinforcementMultiplierForProperty("DOG", FeelingTowardsTarget::NEGATIVE));
}

DistractionMoveTowardsDogs::DistractionMoveTowardsDogs(DogAI& ai, float weight)
    : DistractionByName("MoveTowardsDogs", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::GET_CLOSER_TO_DOGS),
                        nullptr, DistractionPriority::MEDIUM) {
  ScaleWeight(ai.Brain().GetReinforcementMultiplierForProperty("DOG", FeelingTowardsTarget::POSITIVE));
}

DistractionBark::DistractionBark(DogAI& ai, float weight)
    : DistractionByName("Bark", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::BARK)) {}

DistractionBarkRandomly::DistractionBarkRandomly(DogAI& ai, float weight, bool rapid)
    : DistractionByName("BarkRandomly", ai, weight,
                        ai.GetFirstBehaviorOfGroup(rapid ? FixationType::BARK_RAPIDLY : FixationType::BARK_RANDOMLY)) {}

static Ref<DogBehaviorBase> DanceNamed(const DogAI& ai, std::string_view name) {
  for (const Ref<DogBehaviorBase>& behavior : ai.GetBehaviorsOfGroup(FixationType::HAPPINESS))
    if (behavior->readableName == name) return behavior;
  return nullptr;
}

DistractionDance::DistractionDance(DogAI& ai, float weight, bool shouldSway)
    : DistractionByName("Dance", ai, weight, DanceNamed(ai, shouldSway ? "Swaying" : "Bouncing")) {}

DistractionComplain::DistractionComplain(DogAI& ai, float weight, Ref<Object> target)
    : DistractionByName("Complain", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::COMPLAIN), target) {}

DistractionGrowl::DistractionGrowl(DogAI& ai, float weight, Ref<Object> target)
    : DistractionByName("Growl", ai, weight, ai.GetFirstBehaviorOfGroup(FixationType::GROWL), target) {}

DistractionDogBehavior::DistractionDogBehavior(DogAI& ai, float weight, Ref<DogBehaviorBase> behavior,
                                               Ref<Object> target)
    : DistractionByName("DogBehavior", ai, weight, behavior, target) {}

// --- a certain object

DistractionObject::DistractionObject(std::string name, DogAI& ai, float weight, Ref<Object> target)
    : DistractionBase(std::move(name), ai, weight), distractionTarget(target) {
  ScaleWeight(ai.Brain().GetReinforcementMultiplierForTarget(target, FeelingTowardsTarget::NONE));
}

void DistractionObject::Update() {
  if (!distractionTarget || !IsRunningBehavior()) Done();
}

bool DistractionObject::Request() {
  return ai.FindNewTargetedBehavior(distractionTarget, true);
}

bool DistractionFood::Request() {
  return distractionTarget && ai.FindNewNeedBehavior(Need::Hunger, true, distractionTarget);
}

// --- a trick

void DistractionReinforcement::Update() {
  if (!IsRunningBehavior() || currentRunningBehavior->IsTargeted()) Done();
}

bool DistractionReinforcement::Request() {
  return ai.FindNewReinforcedBehavior(true);
}
