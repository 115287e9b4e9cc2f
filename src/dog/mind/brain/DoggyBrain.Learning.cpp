// What a dog learns from the player, and what it thinks of other dogs.
#include "dog/mind/brain/DoggyBrain.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "dog/mind/fixations/FixationBase.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "presentation/terms/Terms.h"

/// A dog is aimed at by its chest, but known by its root.
static std::vector<std::string> PropertiesOf(Ref<Object> target) {
  if (!target) return {};
  return ObjectUtil::GetAllPropertiesForObject(target->Root().tag == Tags::DOG ? &target->Root() : target);
}

// --- what the dog has just done

void DoggyBrain::StoreNewBehaviorTargetProperties(Ref<Object> target) {
  currentBehaviorCachedTargetProperties = PropertiesOf(target);
}

void DoggyBrain::StoreBehaviorForReinforcement(const DogBehaviorBase& behavior) {
  Deed deed{.key = behavior.GetReinforcementKey(), .readableNameTerm = behavior.localizedName};
  if (behavior.IsTargeted()) {
    deed.feeling = behavior.feelingTowardsTarget;
    deed.properties = behavior.GetTarget() ? PropertiesOf(behavior.GetTarget()) : currentBehaviorCachedTargetProperties;
  }
  if (mouthRef) std::ranges::move(PropertiesOf(mouthRef->GetCarriedObject()), std::back_inserter(deed.properties));
  lastDeed = std::move(deed);
}

void DoggyBrain::UpdateBehaviorReinforcementTimers() {
  reinforcement.PassTime(FrameSeconds());
  if (!lastDeed) return;
  lastDeed->age += FrameSeconds();
  if (lastDeed->age >= reinforcementTimerForLastValidBehavior) lastDeed.reset();
}

// --- praise and scolding

void DoggyBrain::OnDogPraised() {
  ReinforceLastValidBehavior(praiseReinforcementValue);
  UpdateStress(praisedStress);
  if (particleRef) particleRef->RequestHappyUpdateParticles();
}

void DoggyBrain::OnDogScolded() {
  ReinforceLastValidBehavior(scoldReinforcementvalue);
  UpdateStress(scoldedStress);
  const Ref<DogBehaviorBase> behavior = aiRef ? aiRef->GetCurrentBehavior() : nullptr;
  if (behavior && behavior->userCancelable && !requiresDeath) aiRef->StopForPlayer();
  if (mouthRef) mouthRef->DropObject();
}

void DoggyBrain::ReinforceLastValidBehavior(float value) {
  const Ref<DogBehaviorBase> running = aiRef ? aiRef->GetCurrentBehavior() : nullptr;
  if (running && running->IsBehaviorValidForReinforcement()) StoreBehaviorForReinforcement(*running);
  const auto ReinforceAll = [&](const std::vector<std::string>& keys, float amount) {
    for (const std::string& key : keys) ReinforceProperty(key, amount, GetReadableNameForProperty(key));
  };
  if (!lastDeed) return ReinforceAll(PropertiesOf(mouthRef ? mouthRef->GetCarriedObject() : nullptr), value);

  const std::string& term = lastDeed->readableNameTerm;
  ReinforceProperty(lastDeed->key, value, term.empty() ? "" : TextOfTerm(term.c_str()));
  // Praise for being nasty to a thing makes the dog think less of it; scolding for that teaches nothing about the
  // thing.
  if (lastDeed->feeling != FeelingTowardsTarget::NEGATIVE) ReinforceAll(lastDeed->properties, value);
  else if (value > 0) ReinforceAll(lastDeed->properties, -value);
}

/// Old dogs learn new tricks slowly.
static float ReinforcementWeight(DogAge age) {
  switch (age) {
    case DogAge::PUPPY:
    case DogAge::CHILD: return 1;
    case DogAge::TEEN: return 0.85f;
    case DogAge::YOUNG_ADULT: return 0.6f;
    case DogAge::ADULT: return 0.4f;
    case DogAge::ANCIENT: return 0.25f;
    default: return 0;
  }
}

void DoggyBrain::ReinforceProperty(const std::string& key, float value, const std::string& readableName) {
  const auto change = reinforcement.Reinforce(key, ReinforcementWeight(currentDogAge) * value);
  const auto indicator = object->Get<DogIndicatorController>();
  if (change && indicator) indicator->OnPropertyReinforced(readableName, change->oldPosition, change->newPosition);
}

std::string DoggyBrain::GetReadableNameForProperty(const std::string& key) {
  using Terms = ScriptTerms::BehaviorsAndCommands;
  static const std::map<std::string, const char*> terms = {{"ACCESSORY", Terms::PROPERTY_ACCESSORY},
                                                           {"CAPSULE", Terms::PROPERTY_CAPSULE},
                                                           {"COCOON", Terms::PROPERTY_COCOON},
                                                           {"DEN_UPGRADE", Terms::PROPERTY_DENUPGRADE},
                                                           {"DIRT_CLUMP", Terms::PROPERTY_DIRTCLUMP},
                                                           {"DOG", Terms::PROPERTY_DOG},
                                                           {"DOG_CORE", Terms::PROPERTY_DOGCORE},
                                                           {"DOG_DEN", Terms::PROPERTY_DOGDEN},
                                                           {"EGG", Terms::PROPERTY_EGG},
                                                           {"FOOD", Terms::PROPERTY_FOOD},
                                                           {"FOOD_DISPENSOR", Terms::PROPERTY_FOODDISPENSER},
                                                           {"HOLE", Terms::PROPERTY_HOLE},
                                                           {"PHYSICS_PLANT", Terms::PROPERTY_PLANT},
                                                           {"PLANT", Terms::PROPERTY_PLANT},
                                                           {"POOP", Terms::PROPERTY_POOP},
                                                           {"PUDDLE", Terms::PROPERTY_PUDDLE},
                                                           {"SEED_PACKET", Terms::PROPERTY_SEEDPACKET},
                                                           {"TOY", Terms::PROPERTY_TOY}};
  const auto found = terms.find(key);
  return found == terms.end() ? "" : TextOfTerm(found->second);
}

float DoggyBrain::GetReinforcementMultiplierForTarget(Ref<Object> target, FeelingTowardsTarget feeling) const {
  if (reinforcement.keyToReinforcementDict.empty()) return 0;
  return reinforcement.MultiplierFor(PropertiesOf(target), feeling);
}

float DoggyBrain::GetReinforcementMultiplierForBehavior(const DogBehaviorBase& behavior) const {
  return reinforcement.MultiplierFor(behavior.GetReinforcementKey(), FeelingTowardsTarget::NONE);
}

float DoggyBrain::GetReinforcementMultiplierForBehaviorTargetCombo(const DogBehaviorBase& behavior,
                                                                   Ref<Object> target) const {
  const float own = GetReinforcementMultiplierForBehavior(behavior);
  if (!target) return own;
  const FeelingTowardsTarget feeling =
      behavior.IsTargeted() ? behavior.feelingTowardsTarget : FeelingTowardsTarget::NONE;
  return (own + GetReinforcementMultiplierForTarget(target, feeling)) / 2;
}

// --- opinions

static std::optional<uint64_t> IDOfDog(Ref<Object> part) {
  const Ref<ObjectID> id = part && part->Root().tag == Tags::DOG ? part->Root().Get<ObjectID>() : nullptr;
  return id && id->HasUID() ? std::optional(id->GetUID()) : std::nullopt;
}

void DoggyBrain::GenerateDogOpinion(Ref<Object> otherDog) {
  struct Chances {
    float like, dislike;
  };
  const std::optional<uint64_t> id = IDOfDog(otherDog);
  if (!id || dogOpinions.contains(*id)) return;
  const Chances chances = personality.Is(NicenessPersonalityType::NICE)   ? Chances{0.75f, 0}
                          : personality.Is(NicenessPersonalityType::MEAN) ? Chances{0.05f, 0.5f}
                                                                          : Chances{0.25f, 0.1f};
  const float draw = object->world.random.Fraction();
  dogOpinions[*id] = draw < chances.like          ? Opinion::LIKE
                     : draw > 1 - chances.dislike ? Opinion::DISLIKE
                                                  : Opinion::NEUTRAL;
}

Opinion DoggyBrain::GetFeelingTowardsTarget(Ref<Object> target) const {
  const std::optional<uint64_t> id = IDOfDog(target);
  const auto found = id ? dogOpinions.find(*id) : dogOpinions.end();
  return found == dogOpinions.end() ? Opinion::NEUTRAL : found->second;
}

void DoggyBrain::OnInteractedWithByDog(Ref<Object> otherDog, FeelingTowardsTarget interaction) {
  GenerateDogOpinion(otherDog);
  if (const auto other = otherDog->Get<DoggyBrain>()) other->GenerateDogOpinion(object);
  const Opinion opinion = GetFeelingTowardsTarget(otherDog);
  if (opinion == Opinion::DISLIKE) UpdateAnger(dogDislikeInteractionAnger);
  if (opinion == Opinion::LIKE && interaction == FeelingTowardsTarget::POSITIVE)
    UpdateAnger(-dogDislikeInteractionAnger);

  // A dog that is rebuffed leaves the other one alone.
  const Ref<Object> target = aiRef ? aiRef->GetTargetObject() : nullptr;
  if (interaction != FeelingTowardsTarget::NEGATIVE || !target || &target->Root() != otherDog.Get()) return;
  if (const auto distraction = aiRef->GetCurrentDistraction(); distraction && distraction->IsRunningBehavior())
    aiRef->OnDistractionDone(*distraction);
  if (const auto& fixation = aiRef->GetCurrentFixation(); fixation && fixation->IsRunningBehavior())
    aiRef->OnFixationDone();
}
