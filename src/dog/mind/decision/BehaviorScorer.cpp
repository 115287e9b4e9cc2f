#include "dog/mind/decision/BehaviorScorer.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/util/MathUtil.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "home/construction/ConstructionManager.h"
#include "home/construction/RoomPathfinder.h"
#include "home/rooms/RoomBase.h"
#include "player/hand/ObjectGrabber.h"

BehaviorScorer::BehaviorScorer(DogAI& ai)
    : ai(ai),
      brain(ai.Brain()),
      personality(brain.personality),
      home(Global<ConstructionManager>()),
      startRoom(ai.object->Get<BoundingBoxComponent>()->GetRoomUID(false)),
      mouth(ai.MouthPosition()),
      dogID(ai.GetDogID()) {
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) heldByPlayer = hand->GetGrabbedObject();
}

static float PriorityNumber(BehaviorPriority priority) {
  static constexpr float numbers[] = {1, 2, 25, 100, 1000};
  return numbers[int(priority)];
}

std::optional<float> BehaviorScorer::GetBehaviorScore(const DogBehaviorBase& behavior, Ref<Object> target) {
  if (behavior.debugMustRun) return 1000;
  const std::optional<float> appeal = GetAppeal(behavior, target);
  if (!appeal) return {};
  float score = *appeal * GetTemperFactor(behavior) * GetOpinionFactor(behavior, target);
  for (const PersonalityScoreModifier& modifier : behavior.personalityScoreModifiers)
    if (modifier.DoesPersonalityGetModifier(personality)) score *= modifier.scoreMultiplier;
  if (target) {
    const Place& place = PlaceOf(*target);
    score *= place.roomFactor * (behavior.IsReserveBehavior() ? 1 : place.distanceFactor);
  }
  score += score * brain.GetReinforcementMultiplierForBehaviorTargetCombo(behavior, target);
  return score / PriorityNumber(behavior.priority);
}

/// How much better the dog expects to feel afterwards.
float BehaviorScorer::GetNeedTerm(const DogBehaviorBase& behavior) const {
  static constexpr float needBonus = 2;
  float sum = 0;
  for (const Need need : realNeeds) sum += brain.GetRelief(need, behavior.GetNeedAdvertisement(need)) * needBonus;
  return sum;
}

/// What the needs and the target make of it; 2 where neither matters.
std::optional<float> BehaviorScorer::GetAppeal(const DogBehaviorBase& behavior, Ref<Object> target) const {
  static constexpr float playerHeldObjectBonus = 1, teethingScoreBonus = 2;
  float appeal = 1 + GetNeedTerm(behavior);
  if (target && behavior.IsTargeted()) {
    const Ref<InteractableBase> interactable = target->Root().Get<InteractableBase>();
    if (!interactable) return {};
    if (heldByPlayer == &target->Root()) appeal += playerHeldObjectBonus;
    appeal *= interactable->GetMultiplierForBehavior(behavior.GetTargetedEnum()) * GetTargetFactor(target->Root());
    if (interactable->IsObjectInUseByAnotherDog(dogID)) appeal *= GetMischiefFactor();
  } else if (target && behavior.IsRoomBehavior()) {
    const Ref<RoomBase> room = target->Get<RoomBase>();
    if (!room) return {};
    appeal *= room->behaviorScoreMultiplier;
  } else if (target && behavior.IsReserveBehavior()) {
    const Ref<ReservableObject> reservable = target->Get<ReservableObject>();
    if (!reservable) return {};
    appeal *= reservable->GetBehaviorScoreMultiplier();
    if (!behavior.flipReservationRequirements) appeal /= float(reservable->GetNumberOfReservations() + 1);
  }
  const DogAge age = brain.GetCurrentDogAge();
  const bool isTeething = age == DogAge::CHILD || age == DogAge::TEEN;
  return appeal + (isTeething && behavior.IsTargeted() && behavior.requireMouth ? teethingScoreBonus : 1);
}

float BehaviorScorer::GetTargetFactor(Object& target) const {
  static constexpr float socialBonus = 2, aloofPenalty = 0.25f;
  if (target.tag == Tags::POOP || target.tag == Tags::EGG) return GetMischiefFactor();
  if (target.tag != Tags::DOG) return 1;
  const Ref<DoggyBrain> other = target.Get<DoggyBrain>();
  const bool hasGrudge =
      personality.Is(NicenessPersonalityType::MEAN) && brain.GetFeelingTowardsTarget(&target) == Opinion::DISLIKE;
  if (personality.Is(MischiefPersonalityType::MISCHEVIOUS) && other && other->IsSleeping() && !hasGrudge) return 0;
  if (personality.Is(SocialPersonalityType::SOCIAL)) return socialBonus;
  return personality.Is(SocialPersonalityType::ALOOF) ? aloofPenalty : 1;
}

/// For what a good dog would leave alone.
float BehaviorScorer::GetMischiefFactor() const {
  static constexpr float mischiefBonus = 2, politenessPenalty = 0.15f;
  if (personality.Is(MischiefPersonalityType::MISCHEVIOUS)) return mischiefBonus;
  return personality.Is(MischiefPersonalityType::POLITE) ? politenessPenalty : 1;
}

/// How it suits the dog's liveliness and its mood.
float BehaviorScorer::GetTemperFactor(const DogBehaviorBase& behavior) const {
  static constexpr float energyBonusModifier = 2, energyPenalityModifier = 0.25f;
  static constexpr float feelingsSynergyBonus = 1.25f, feelingsSynergyPenalty = 0.75f;
  float factor = 1;
  const float rest = behavior.GetNeedAdvertisement(Need::Energy);
  if (rest != 0 && !personality.Is(EnergyPersonalityType::STANDARD))
    factor *=
        (rest > 0) == personality.Is(EnergyPersonalityType::LAYABOUT) ? energyBonusModifier : energyPenalityModifier;

  if (behavior.feelingTowardsTarget == FeelingTowardsTarget::NONE) return factor;
  const bool isMoody = personality.Is(NicenessPersonalityType::STANDARD);
  const bool isKind = personality.Is(NicenessPersonalityType::NICE) || (isMoody && brain.IsHappy());
  const bool isCross = personality.Is(NicenessPersonalityType::MEAN) || (isMoody && brain.IsAngry());
  if (!isKind && !isCross) return factor;
  const bool suitsMood = isKind == (behavior.feelingTowardsTarget == FeelingTowardsTarget::POSITIVE);
  return factor * (suitsMood ? feelingsSynergyBonus : feelingsSynergyPenalty);
}

float BehaviorScorer::GetOpinionFactor(const DogBehaviorBase& behavior, Ref<Object> target) const {
  static constexpr float factors[3][3] = {
      // no feeling, friendly, hostile
      {1.25f, 2, 0.1f},      // towards a friend
      {1.25f, 1, 1},         // anybody else, anything, or nothing
      {0.75f, 0.1f, 1.25f},  // a dog that it dislikes
  };
  return factors[int(brain.GetFeelingTowardsTarget(target))][int(behavior.feelingTowardsTarget)];
}

const BehaviorScorer::Place& BehaviorScorer::PlaceOf(Object& target) {
  static constexpr float roomSwitchCost = 0.75f, minTargetDistance = 3, maxTargetDistance = 20;
  static constexpr float minTargetDistanceMultiplier = 1.2f, maxTargetDistanceMultiplier = 0.2f;
  const auto [entry, isNew] = places.try_emplace(&target);
  Place& place = entry->second;
  if (!isNew) return place;

  const Ref<BoundingBoxComponent> box = target.GetAbove<BoundingBoxComponent>();
  const std::optional<uint64_t> endRoom = target.Get<RoomBase>() ? target.Get<RoomBase>()->GetUID()
                                          : box                  ? box->GetRoomUID(false)
                                                                 : home->GetRoomUIDForPosition(target.Position());
  const float rooms = endRoom == startRoom ? 0 : RoomPathfinder::EstimatePathDistance(startRoom, endRoom, *home);
  place.isConnected = startRoom && (endRoom == startRoom || rooms > 0);
  if (rooms > 0) place.roomFactor = std::pow(roomSwitchCost, rooms);
  if (box)
    place.distanceFactor =
        MathUtil::GetDampPercentage((box->GetBoxCenter() - mouth).Length(), minTargetDistance, maxTargetDistance,
                                    minTargetDistanceMultiplier, maxTargetDistanceMultiplier);
  return place;
}
