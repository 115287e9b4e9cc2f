#include "dog/actions/digging/DenFixations.h"

#include "core/registry/ObjectRegistration.h"
#include "core/util/ListUtil.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/World.h"
#include "home/dens/DenExpansion.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "progression/tutorial/TutorialController.h"

static bool IsOldEnoughForDens(const DogAI& ai) {
  return ai.Brain().GetCurrentDogAge() >= DogAge::TEEN;
}

static bool LacksDen(Ref<RoomBase> room) {
  return room && room->GetNumberOfDens(true) < room->GetNumberOfDensToBuild();
}

static bool StartWork(DogAI& ai, FixationType group, std::optional<Vector3> place = {}, Ref<Object> target = nullptr) {
  return ai.TryRunBehavior(ai.GetFirstBehaviorOfGroup(group), target, true, false, place);
}

// --- building

FixationBuildDen::FixationBuildDen(DogAI& ai)
    : FixationBase(ai, FixationType::BUILD_DEN, 60, 120), associatedRoom(ai.GetCurrentRoom()) {}

void FixationBuildDen::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  static constexpr float fixationScoreMultiplier = 100;
  if (!TutorialController::IsTutorialActive() && DenInteriorManager::CanBuildNewDenInteriors() &&
      IsOldEnoughForDens(ai) && LacksDen(ai.GetCurrentRoom()))
    offers.Add(FixationType::BUILD_DEN, baseScore * fixationScoreMultiplier * 1000);
}

void FixationBuildDen::Update(float seconds) {
  static constexpr float denCheckTimer = 3;
  // What the dog does while it waits for a site may be something that never ends by itself.
  if (IsRunningBehavior() && currentRunningBehavior->CanBeReplaced()) return ai.ForceInterruptBehavior();
  if (IsRunningBehavior() && (currentDenCheckTimer += seconds) >= denCheckTimer) {
    currentDenCheckTimer = 0;
    if (!LacksDen(associatedRoom)) return ai.OnFixationDone();
  }
  FixationBase::Update(seconds);
}

bool FixationBuildDen::FindNewBehavior() {
  if (!LacksDen(associatedRoom)) return false;
  if (DogDenManager::IsAreaBeingClearedInRoom(associatedRoom->GetUID()))
    return ai.FindNewBehavior({.forceInterrupt = true});
  auto dens = DogDenManager::GetAllAccessibleIncompleteDensInRoom(ai.GetDogID(), associatedRoom->GetUID());
  ListUtil::ShuffleList(dens, ai.object->world.random);
  return dens.empty() ? StartWork(ai, FixationType::BUILD_DEN) : WorkOn(dens);
}

bool FixationBuildDen::WorkOn(const std::vector<Ref<DogDen>>& dens) {
  const auto SiteOf = [](const Ref<DogDen>& den) { return den->object->Position() + Vector3{0, 0.2f, 0}; };
  for (const Ref<DogDen>& den : dens)
    if (den->CanFinalize()) return StartWork(ai, FixationType::FINALIZE_DEN, SiteOf(den), den->object);
  return (IsThereDirtToTake() && StartWork(ai, FixationType::GATHER_DIRT, SiteOf(dens.back()))) ||
         StartWork(ai, FixationType::DIG_HOLE);
}

/// Some dogs take it out of the mouths of others.
bool FixationBuildDen::IsThereDirtToTake() const {
  const ObjectRegistration& registry = *ObjectRegistration::registryRef;
  const DogPersonality& personality = ai.Brain().personality;
  if (personality.Is(MischiefPersonalityType::MISCHEVIOUS) || personality.Is(NicenessPersonalityType::MEAN))
    return registry.DoObjectsExistForTag(TagsEnum::DIRT_CLUMP);
  return registry.DoFreeObjectsExistForTag(TagsEnum::DIRT_CLUMP, ai.GetDogID());
}

// --- digging it larger

void FixationExpandDen::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  static constexpr float fixationScoreMultiplier = 10;
  if (IsOldEnoughForDens(ai) && DogDenManager::CanDogAccessAndExpandAnyCompletedDen(ai.GetDogID()))
    offers.Add(FixationType::EXPAND_DEN, baseScore * fixationScoreMultiplier);
}

bool FixationExpandDen::FindNewBehavior() {
  const auto denUID =
      hasRunBehavior ? std::nullopt : DogDenManager::CanDogAccessAndExpandAnyCompletedDen(ai.GetDogID());
  if (!denUID) return false;
  if (!DenInteriorManager::GetAllContainedObjects(*denUID, TagsEnum::DIRT_CLUMP, false).empty())
    return StartWork(ai, FixationType::REMOVE_DIRT_FROM_DEN);

  const Ref<DenExpansion> expansion =
      DenInteriorManager::GetInteriorForDenID(*denUID)->Get<DogDenInterior>()->GetFreeDenExpansion();
  if (!StartWork(ai, FixationType::EXPAND_DEN, expansion->GetCurrentExpansionTransform()->Position())) return false;
  ai.GetCurrentBehavior()->storedDenExpansion = expansion;
  expansion->RegisterDog(ai.GetDogID());
  hasRunBehavior = true;
  return true;
}
