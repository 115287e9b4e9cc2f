/*
 * Keeps the ids of the dogs that hold or look at an object, and lets holders react to one another
 * by their personalities. A dog's grab first makes the present holders react, then adds the
 * newcomer and restarts a routine that repeats the quarrel while more than one holds on. Since ids
 * can outlive their dogs, ForgetLostDogs clears out stale ones before each round of reactions.
 */
#include "dog/actions/objects/InteractableBase.h"

#include "core/objects/ObjectUtil.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/physics/Body.h"

COMPONENT(InteractableBase)

static constexpr float sharingComfort = 0.1f, grumbleChance = 0.25f;

float InteractableBase::GetMultiplierForBehavior(DogBehaviorTargetedEnum behavior) const {
  // Matching entries are not combined: with 2 and then 0.5 for the same behaviour the result is 2.
  // A behaviour that no entry names gets 1.
  for (const BehaviorScoreModifier& modifier : behaviorScoreModifiers)
    if (std::ranges::count(modifier.modifiedBehaviors, behavior)) return modifier.finalScoreMultiplier;
  return 1;
}

Vector3 InteractableBase::GetInteractionPoint() const {
  // A kind that overrides only the transform gets a matching position through this virtual call.
  const Ref<Object> point = GetInteractionPointTransform();
  return point ? point->Position() : ObjectUtil::GetObjCenter(object);
}

Ref<Object> InteractableBase::GetFocusTransform() {
  const Ref<Body> body = object->GetBelow<Body>();
  return body ? body->object : object;
}

Ref<Body> InteractableBase::GetGrabbedBody(Ref<Object> clickedBody) {
  return clickedBody->GetAbove<Body>();
}

void InteractableBase::OnObjectGrabbedByPlayer() {
  isHeldByPlayer = true;
  ForgetLostDogs();
  // Walks a copy, because a holder that lets go is erased from currentUsers during the loop.
  for (const uint64_t user : std::vector(currentUsers)) ProcessMultipleUsers(user, nullptr);
}

void InteractableBase::OnObjectGrabbedByDog(Ref<Object> dog) {
  const std::optional<uint64_t> id = MindLink(*dog).ID();
  if (!id) return;
  ForgetLostDogs();
  for (const uint64_t user : std::vector(currentUsers))
    if (user != *id) ProcessMultipleUsers(user, dog);
  // Added after the reactions, so the loop above deals only with dogs that were there before.
  AddUser(*id);
  // Each grab restarts the routine, so its first wait counts from the latest newcomer.
  quarrel.Stop();
  if (currentUsers.size() > 1) quarrel = Run(QuarrelRoutine());
}

void InteractableBase::OnObjectDroppedByDog(Ref<Object> dog) {
  if (const std::optional<uint64_t> id = MindLink(*dog).ID()) RemoveUser(*id);
}

void InteractableBase::OnObjectInteractedWithByDog(Ref<Object> dog, FeelingTowardsTarget interactionType) {
  if (object->tag == Tags::DOG) MindLink(*object).OnInteractedWith(*dog, interactionType);
}

void InteractableBase::AddUser(uint64_t newUser) {
  // Ids stay unique, so the size of the list is the number of holders, which
  // IsObjectInUseByAnotherDog and the quarrel rely on.
  if (std::ranges::count(currentUsers, newUser) == 0) return currentUsers.push_back(newUser);
  Log::Error("Attempting to double-add user: " + std::to_string(newUser) + " to object: " + object->name);
}

void InteractableBase::AddFocusingDog(uint64_t newFocusDog) {
  if (std::ranges::count(currentFocusingDogs, newFocusDog) == 0) return currentFocusingDogs.push_back(newFocusDog);
  Log::Error("Attempting to dobule-add focusing dog: " + std::to_string(newFocusDog) + " to object: " + object->name +
             " : " + std::to_string(object->number));
}

void InteractableBase::ForgetLostDogs() {
  const auto IsLost = [](uint64_t id) { return !MindLink::DogWithID(id); };
  std::erase_if(currentUsers, IsLost);
  std::erase_if(currentFocusingDogs, IsLost);
}

/// Each holder has its say about each other one. Who lets go leaves the list on the way.
Routine InteractableBase::QuarrelRoutine() {
  // The holders have just reacted to the newcomer, so the first round waits for the longest
  // interval.
  co_await Seconds(multipleUsersCheckTimerHigh);
  while (currentUsers.size() > 1) {
    ForgetLostDogs();
    // Indices are checked against the current size at each step, since a reaction can shorten the
    // list. Three holders that all stay make six ordered pairs.
    for (size_t i = 0; i < currentUsers.size(); ++i)
      for (size_t k = 0; k < currentUsers.size() && i < currentUsers.size(); ++k)
        if (i != k) ProcessMultipleUsers(currentUsers[i], MindLink::DogWithID(currentUsers[k]));
    co_await Seconds(object->world.random.Between(multipleUsersCheckTimerLow, multipleUsersCheckTimerHigh));
  }
}

void InteractableBase::ProcessMultipleUsers(uint64_t existingUser, Ref<Object> newUser) {
  const Ref<Object> dog = MindLink::DogWithID(existingUser);
  if (!dog) return;
  const MindLink mind(*dog);
  const SaveableDogPersonality nature = mind.Personality();
  const bool isNice = nature.nicenessPersonality == NicenessPersonalityType::NICE;
  // Hunger matters only for the standard appetite; an obsessed dog is keen on food even when full.
  const bool isKeen =
      object->tag == Tags::FOOD && (nature.foodPersonality == FoodPersonalityType::FOOD_OBSESSED ||
                                    (nature.foodPersonality == FoodPersonalityType::STANDARD && mind.IsHungry()));

  // The order of these checks decides the outcome: a nice and polite dog lets go even of food it
  // is keen on, and a mean one growls before appetite or sociability is looked at.
  if (isNice && nature.mischiefPersonality == MischiefPersonalityType::POLITE)
    return dog->Get<MouthController>()->DropObject();
  if (nature.nicenessPersonality == NicenessPersonalityType::MEAN) return mind.OfferGrowl(newUser);
  if (isKeen) return isNice ? mind.OfferComplaint(newUser) : mind.OfferGrowl(newUser);
  switch (nature.socialPersonality) {
    case SocialPersonalityType::ALOOF: return dog->Get<MouthController>()->DropObject();
    case SocialPersonalityType::STANDARD:
      // At 0.25 the dog complains about one time in four and otherwise just keeps its hold.
      if (object->world.random.Chance(grumbleChance)) mind.OfferComplaint(newUser);
      return;
    case SocialPersonalityType::SOCIAL:
      dog->Get<DoggyBrain>()->UpdateAnger(sharingComfort);
      dog->Get<DoggyBrain>()->UpdateStress(sharingComfort);
      dog->Get<DogParticleController>()->RequestHappyUpdateParticles();
  }
}
