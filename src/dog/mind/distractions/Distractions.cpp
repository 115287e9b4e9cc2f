#include "dog/mind/distractions/Distractions.h"

#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Collider.h"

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

std::string DistractionDogBehavior::ToString() const {
  return Name() + " : " + (target ? target->name : "") + " : " + (behavior ? behavior->Name() : "");
}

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

std::string DistractionReinforcement::ToString() const {
  return Name() + " : " + (currentRunningBehavior ? currentRunningBehavior->Name() : "");
}

// --- joy, and a place

bool DistractionHappy::Request() {
  return ai.FindNewFixationTypeBehavior(FixationType::HAPPINESS, true);
}

bool DistractionLocation::Request() {
  static constexpr float targetRadius = 2, height = 0.1f;
  const Ref<Object> marker = ai.object->world.Make("DistractionLocation Target Object");
  distractionLocationTarget = marker;
  marker->SetPosition(targetLocation + Vector3{0, height, 0});
  marker->SetLocalScale({targetRadius, targetRadius, targetRadius});
  marker->Add<BallCollider>()->MakeTrigger();
  marker->Add<InteractableBase>();
  const Ref<RegisterTaggedObject> registration = marker->Add<RegisterTaggedObject>();
  registration->objectType = TagsEnum::COMMAND_BEACON;
  registration->canSaveLoad = false;
  ObjectRegistration::registryRef->AssignID(marker, nullptr, true);
  registration->ManualRegister(true);
  return ai.TryRunBehavior(ai.GetFirstBehaviorOfGroup(FixationType::LOCATION_TRANSFORM), marker, true);
}

DistractionLocation::~DistractionLocation() {
  if (distractionLocationTarget) DogRegistration::SafeDestroy(distractionLocationTarget);
}
