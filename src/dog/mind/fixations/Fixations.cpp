#include "dog/mind/fixations/Fixations.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "player/hand/ObjectGrabber.h"

/// A target is more interesting in the player's hand, and when the dog was praised for it.
static float InterestIn(const DogAI& ai, Ref<Object> target) {
  static constexpr float playerHeldObjectBonusMultiplier = 2;
  const auto hand = GlobalIfAny<ObjectGrabber>();
  const float held = hand && hand->GetGrabbedObject() == target ? playerHeldObjectBonusMultiplier : 1;
  return held * (1 + ai.Brain().GetReinforcementMultiplierForTarget(target, FeelingTowardsTarget::POSITIVE));
}

// --- nothing in particular

void FixationDefault::ScoreAndAddFixations(DogAI& /*ai*/, FixationOffers& offers) {
  offers.Add(FixationType::DEFAULT, baseScore);
}

/// Anything better than what it does may come to its mind.
void FixationDefault::Update(float seconds) {
  FixationBase::Update(seconds);
  if (!IsRunningBehavior() || !currentRunningBehavior->CanBeReplaced()) return;
  if (IsTimeUp()) ai.OnFixationDone();
  else if (ai.FindBetterBehavior()) currentRunningBehavior = ai.GetCurrentBehavior();
}

bool FixationDefault::FindNewBehavior() {
  return ai.FindNewFixationTypeBehavior(FixationType::DEFAULT, true);
}

// --- happiness

void FixationHappy::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  const float happiness = ai.Brain().GetHappyPercentage();
  if (happiness > 0) offers.Add(FixationType::HAPPINESS, happiness * baseScore);
}

void FixationHappy::Update(float seconds) {
  if (IsTimeUp() && IsRunningBehavior() && currentRunningBehavior->CanBeReplaced()) ai.OnFixationDone();
  else FixationBase::Update(seconds);
}

bool FixationHappy::FindNewBehavior() {
  return ai.FindNewFixationTypeBehavior(FixationType::HAPPINESS, true);
}

// --- a dog

void FixationDog::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  const DogPersonality& personality = ai.Brain().personality;
  const float sociability = personality.Is(SocialPersonalityType::SOCIAL)  ? 2
                            : personality.Is(SocialPersonalityType::ALOOF) ? 0.1f
                                                                           : 1;
  std::vector<Ref<Object>> dogs;
  Global<DogRegistration>()->GetNearbyDogList(ai.object, dogs);
  for (const Ref<Object>& dog : dogs) offers.Add(FixationType::DOG, baseScore * sociability * InterestIn(ai, dog), dog);
}

bool FixationDog::FindNewBehavior() {
  return currentFixationObject && CanSeeDog() && ai.FindNewTargetedBehavior(currentFixationObject, true);
}

bool FixationDog::CanSeeDog() const {
  const Vector3 from = ai.object->Get<LegController>()->internalFacingObj->Position();
  const Vector3 way = currentFixationObject->Get<LegController>()->internalFacingObj->Position() - from;
  return !RaycastUtil::StageRaycast(ai.object->world, from, way, way.Length());
}

// --- a thing

void FixationObject::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  const Ref<RoomBase> room = ai.GetCurrentRoom();
  if (!room) return;
  BoundingBoxComponent& roomBox = *room->object->Get<BoundingBoxComponent>();
  std::vector<Ref<Object>> things = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL);
  std::erase_if(things, [&](const Ref<Object>& thing) {
    const Ref<BoundingBoxComponent> box =
        thing && thing->tag != Tags::DOG ? thing->Get<BoundingBoxComponent>() : nullptr;
    return !box || !roomBox.DoesThisBoxContainOther(box->CurrentBox());
  });
  for (const Ref<Object>& thing : things)
    offers.Add(FixationType::OBJECT, baseScore / float(things.size()) * InterestIn(ai, thing), thing);
}

bool FixationObject::FindNewBehavior() {
  return currentFixationObject && ai.FindNewFixationTypeBehavior(FixationType::OBJECT, true, currentFixationObject);
}

// --- another room

void FixationRoom::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  if (ai.GetCurrentRoom() && Global<ConstructionManager>()->GetNumberOfCreatedRooms() > 1)
    offers.Add(FixationType::ROOM, baseScore);
}

bool FixationRoom::FindNewBehavior() {
  const auto Starts = [&](Ref<DogBehaviorBase> behavior) { return ai.TryRunBehavior(behavior, nullptr, true); };
  return !currentRunningBehavior && std::ranges::any_of(ai.GetBehaviorsOfGroup(FixationType::ROOM), Starts);
}

// --- hoarding

void FixationHoardObjects::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  if (ai.RequirementFilled(Requirement::HAS_COMPLETED_DEN)) offers.Add(FixationType::HOARD_OBJECTS, 2 * baseScore);
}

bool FixationHoardObjects::FindNewBehavior() {
  return !currentRunningBehavior &&
         ai.TryRunBehavior(ai.GetFirstBehaviorOfGroup(FixationType::HOARD_OBJECTS), nullptr, true);
}
