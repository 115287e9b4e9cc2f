/*
 * Opens a capsule: it leaves confetti and a puff of smoke where it was, hands its contents to the
 * puff and is destroyed. A dog that it holds as a record has a reserved place in DogRegistration,
 * from SetContainedDog until the puff takes the place over or Removed gives it back.
 */
#include "gut_garden/capsules/Capsule.h"

#include "core/util/ListUtil.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"

COMPONENT(Capsule)

void Capsule::RandomizeColors() {
  top->materials = {ListUtil::GetRandomElement(materialListTop, object->world.random)};
  bot->materials = {ListUtil::GetRandomElement(materialListBot, object->world.random)};
}

void Capsule::SetContainedDog(const SaveableDog& dog) {
  // A second dog takes over the place of the first, so that one capsule never reserves two.
  if (!containedDog) Global<DogRegistration>()->ReserveDogs(1);
  containedDog = dog;
}

void Capsule::SetSpawnExistingDog(Ref<Object> dog) {
  dog->Deactivate();
  existingDogToSpawn = dog;
}

void Capsule::Open() {
  // Cleared at once, so that a further call, even from the callback below, does nothing.
  if (!std::exchange(canOpen, false)) return;
  object->world.Get<Sound>().Play(capsuleOpenSound);
  Make(confetti, top->object->Position());
  FillSmoke(*Make(smoke, top->object->Position())->Get<ObjectSpawnParticles>());
  if (const Callback callback = std::exchange(openCallback, nullptr)) callback();
  GoalsController::ReportGoalEvent(GoalCondition::OPEN_CAPSULE, 1);
  DogRegistration::SafeDestroy(object);
}

void Capsule::FillSmoke(ObjectSpawnParticles& puff) {
  if (spawnCustomizationObject && !UnlockCustomizationObject())
    puff.SetContainedItem(ListUtil::GetRandomElement(itemsToSpawnAfterUpgrades, object->world.random));
  if (containedDog) {
    // It has waited in the storage, where the player may have renamed it, let it go or brought it out.
    const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromID(containedDog->dogID);
    if (record && !record->inWorld) {
      puff.SetContainedDog(*record);
      puff.SetUseReservedDog();
      // The place now goes with the puff; a record left here would make Removed free it a second
      // time. If the dog is gone or in the world already, the record stays, and Removed frees the
      // place.
      containedDog.reset();
    }
  } else if (spawnNewDog) {
    puff.SetSpawnNewDog();
  }
  if (existingDogToSpawn) puff.SetExistingDogToSpawn(existingDogToSpawn);
}

bool Capsule::UnlockCustomizationObject() {
  const Researchable* unlocked = Global<ResearchManager>()->UnlockRandomResearch();
  // The research counts as unlocked even when there is no display to show it.
  if (const auto hud = unlocked ? GlobalIfAny<GUIManagerPens>() : nullptr) hud->ShowObjectUnlockGUI(unlocked);
  return unlocked;
}

/// The place of a dog that has not come out is free again.
void Capsule::Removed() {
  if (const auto dogs = containedDog ? GlobalIfAny<DogRegistration>() : nullptr) dogs->ReserveDogs(-1);
}
