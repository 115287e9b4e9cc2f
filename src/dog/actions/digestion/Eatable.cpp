/*
 * Keeps the bites left in a piece of food and the list of dogs eating it. Dogs sign up with
 * AssignDog, bite through RequestBite and sign off with ReleaseDog, which removes the food once
 * nobody eats it and no bites remain. Apart from that, a timer in EachFrame offers the food to
 * greedy dogs nearby that are not busy eating.
 */
#include "dog/actions/digestion/Eatable.h"

#include "core/objects/ObjectUtil.h"
#include "core/util/ListUtil.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/memorials/CrackedDogCore.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/sound/Sound.h"
#include "progression/goals/GoalsController.h"

COMPONENT(Eatable)

void Eatable::AssignDog(Ref<Object> newDog) {
  if (std::ranges::count(eatingDogs, newDog) == 0) return eatingDogs.push_back(newDog);
  Log::Error("Dog: " + ObjectUtil::Describe(newDog) +
             " is already eating this object: " + ObjectUtil::Describe(object));
}

void Eatable::ReleaseDog(Ref<Object> dogToRelease) {
  if (std::erase(eatingDogs, dogToRelease) == 0)
    return Log::Error("Dog: " + ObjectUtil::Describe(dogToRelease) +
                      " is not eating this object: " + ObjectUtil::Describe(object));
  // Dogs that ceased to exist without signing off are cleared out too; their entries would
  // otherwise keep finished food in the world.
  std::erase_if(eatingDogs, [](const Ref<Object>& dog) { return !dog; });
  // If two dogs share the food and one takes the last bite, it stays until both have signed off.
  // Food with bites left stays as well.
  if (!eatingDogs.empty() || CanBite()) return;
  if (object->tag == Tags::DIRT_CLUMP) GoalsController::ReportGoalEvent(GoalCondition::EAT_DIRT, 1);
  if (object->tag == Tags::POOP) GoalsController::ReportGoalEvent(GoalCondition::EAT_POOP, 1);
  DogRegistration::SafeDestroy(object, false);
}

void Eatable::RequestBite(Ref<Object> dog, int activeMouthIndex, bool fromGhost) {
  if (bitesCurrent == 1) DisappointOthers(*dog);
  // Counted before the burst, which asks CanBite which sound and crumbs to use: the bite that
  // takes the count from 1 to 0 gets the last ones.
  if (!fromGhost) --bitesCurrent;
  RequestParticleBurst(dog, activeMouthIndex);
  if (!fromGhost) OnBiteTaken(dog);
}

void Eatable::DisappointOthers(Object& eater) const {
  const Ref<InteractableBase> interactable = object->Get<InteractableBase>();
  if (!interactable) return;
  // The loop walks a copy, so a change to the use list while a dog reacts cannot invalidate it.
  for (const uint64_t user : std::vector(interactable->GetUseList())) {
    const Ref<Object> other = MindLink::DogWithID(user);
    if (!other || other == &eater) continue;
    if (MindLink(*other).OpinionOf(eater) == Opinion::DISLIKE) other->Get<DoggyBrain>()->UpdateAnger(stolenFoodAnger);
    else other->Get<DogParticleController>()->RequestSurpriseParticlesStart(true, false);
  }
}

void Eatable::RequestParticleBurst(Ref<Object> dog, int activeMouthIndex) const {
  const Vector3 mouth = dog->Get<MouthController>()->MouthPosition(activeMouthIndex);
  object->world.Get<Sound>().PlayAt(CanBite() ? biteSFX : lastBiteSFX, mouth);
  if (const Template& burst = CanBite() ? particleObj : lastBiteParticleObj)
    object->world.Make(burst, mouth)->GetBelow<Particles>()->colors = {GetRandomColor()};
}

void Eatable::OnBiteTaken(Ref<Object> dog) {
  const Ref<CrackedDogCore> core = object->Get<CrackedDogCore>();
  // The life bonus goes to whoever takes the last bite, not to the dogs that ate before.
  if (core && !CanBite()) core->TransferLifeBonusToConsumingDog(dog);
  MindLink(*dog).OnBiteTaken();
}

Color Eatable::GetRandomColor() const {
  // Falls back from the listed colours to the first material's colour, then to a default one.
  if (!associatedColors.empty()) return ListUtil::GetRandomElement(associatedColors, object->world.random);
  const Ref<MeshRenderer> renderer = object->GetBelow<MeshRenderer>();
  return renderer && !renderer->materials.empty() && renderer->materials[0] ? renderer->materials[0]->color : Color{};
}

Eatable::Flora Eatable::DrawFlora() const {
  const int plain = int(gutFloraTypes.size()), all = plain + int(boostedGutFloraTypes.size());
  if (all == 0) return {};
  // Relies on Whole leaving out its upper end. With three plain entries and one boosted, 0 to 2
  // pick a plain one and 3 picks boosted entry 0, a chance of one in four.
  const int drawn = object->world.random.Whole(0, all);
  return drawn < plain ? Flora{gutFloraTypes[drawn], false} : Flora{boostedGutFloraTypes[drawn - plain], true};
}

void Eatable::EachFrame() {
  // The timer starts at 0, so the first offer comes on the first frame and later ones after each
  // full interval.
  currentDistractionTimer -= FrameSeconds();
  if (currentDistractionTimer > 0) return;
  currentDistractionTimer = distractionTimer;
  for (const Ref<Object>& dog : MindLink::DogsNear(*object)) {
    const MindLink mind(*dog);
    if (mind.Personality().foodPersonality == FoodPersonalityType::FOOD_OBSESSED && !mind.IsBusyEating())
      mind.OfferFood(*object, foodDistractionChance);
  }
}
