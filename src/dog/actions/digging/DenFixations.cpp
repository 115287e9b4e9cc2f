/*
 * Decides when a dog wants to build or expand a den, and which piece of work comes next. The
 * static scoring methods make the offers; after that FindNewBehavior picks one behaviour at a time
 * from the state of the room, its dens and the loose dirt. Building remembers between these
 * choices which clump it went for and which ones it could not get, and its Update breaks off work
 * that has lost its point. Expanding has leftover dirt carried out first and then digs a single
 * time.
 */
#include "dog/actions/digging/DenFixations.h"

#include "core/registry/ObjectRegistration.h"
#include "core/util/ListUtil.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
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

static constexpr float shift = 120, restAfterShift = 60;  // seconds

// The room is fixed here, so a dog that strays into another one goes on working for this one.
FixationBuildDen::FixationBuildDen(DogAI& ai)
    : FixationBase(ai, FixationType::BUILD_DEN, shift + restAfterShift, shift), associatedRoom(ai.GetCurrentRoom()) {}

/// Where more dogs dig, nobody plays, and they only snatch the dirt from each other.
static bool HasEnoughHands(Ref<RoomBase> room) {
  static constexpr int enough = 2;
  // Only dogs that have this fixation and are in the room at this moment count, so one that has
  // wandered off leaves its place open.
  return enough <= std::ranges::count_if(Global<DogRegistration>()->GetAllDogs(), [&](const Ref<Object>& dog) {
           const Ref<DogAI> other = dog->Get<DogAI>();
           const auto& fixation = other->GetCurrentFixation();
           return fixation && fixation->GetType() == FixationType::BUILD_DEN && other->GetCurrentRoom() == room;
         });
}

void FixationBuildDen::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  static constexpr float fixationScoreMultiplier = 100;
  if (!TutorialController::IsTutorialActive() && DenInteriorManager::CanBuildNewDenInteriors() &&
      IsOldEnoughForDens(ai) && LacksDen(ai.GetCurrentRoom()) && !HasEnoughHands(ai.GetCurrentRoom()))
    offers.Add(FixationType::BUILD_DEN, baseScore * fixationScoreMultiplier * 1000);
}

// The order of the tests matters: IsBeatenToIt reads currentRunningBehavior without checking it,
// so IsRunningBehavior has to be asked first. An interrupted step skips the base update.
void FixationBuildDen::Update(float seconds) {
  static constexpr float denCheckTimer = 3;
  // What the dog does while it waits for a site may be something that never ends by itself.
  if (IsRunningBehavior() && (currentRunningBehavior->CanBeReplaced() || IsBeatenToIt()))
    return ai.ForceInterruptBehavior();
  // The timer grows only while a behaviour runs, so the dens are counted again after three seconds
  // of work, not on each step.
  if (IsRunningBehavior() && (currentDenCheckTimer += seconds) >= denCheckTimer) {
    currentDenCheckTimer = 0;
    if (!LacksDen(associatedRoom)) return ai.OnFixationDone();
  }
  FixationBase::Update(seconds);
}

bool FixationBuildDen::FindNewBehavior() {
  if (!LacksDen(associatedRoom)) return false;
  // Another den site is being cleared in this room, and a second may not be started meanwhile, so
  // the dog looks for something else to do.
  if (DogDenManager::IsAreaBeingClearedInRoom(associatedRoom->GetUID()))
    return ai.FindNewBehavior({.forceInterrupt = true});
  auto dens = DogDenManager::GetAllAccessibleIncompleteDensInRoom(ai.GetDogID(), associatedRoom->GetUID());
  ListUtil::ShuffleList(dens, ai.object->world.random);
  return dens.empty() ? StartWork(ai, FixationType::BUILD_DEN) : WorkOn(dens);
}

// Needs at least one den, as the last one is where the dirt is taken. A den that can be finished
// goes before all other work.
bool FixationBuildDen::WorkOn(const std::vector<Ref<DogDen>>& dens) {
  const auto SiteOf = [](const Ref<DogDen>& den) { return den->object->Position() + Vector3{0, 0.2f, 0}; };
  for (const Ref<DogDen>& den : dens)
    if (den->CanFinalize()) return StartWork(ai, FixationType::FINALIZE_DEN, SiteOf(den), den->object);
  // The last hole found no place, so the next would not either.
  const bool foundNoPlace =
      currentRunningBehavior && currentRunningBehavior->GetCurrentStep() == DogAction::RESERVE_HOLE_AREA;
  // Digging is the fallback when no clump can be fetched. If that is ruled out too, the answer is
  // false and there is nothing to do.
  return FetchDirt(SiteOf(dens.back())) || (!foundNoPlace && StartWork(ai, FixationType::DIG_HOLE));
}

/// Some dogs take it out of the mouths of others.
static bool IsThief(const DogAI& ai) {
  const DogPersonality& personality = ai.Brain().personality;
  return personality.Is(MischiefPersonalityType::MISCHEVIOUS) || personality.Is(NicenessPersonalityType::MEAN);
}

/// An honest dog goes for a clump that is free, and rather for one that nobody else has an eye on. What lies under a
/// table is tried once.
bool FixationBuildDen::FetchDirt(Vector3 site) {
  const bool wasInVain = currentRunningBehavior && currentRunningBehavior->fixationType == FixationType::GATHER_DIRT &&
                         currentRunningBehavior->WasInVain();
  // A clump that failed although nobody has it must be unreachable and is not tried again. One
  // that another dog took stays eligible, since it may be free later.
  if (wasInVain && wantedClump && !IsTaken(*wantedClump)) outOfReach.push_back(wantedClump);

  std::vector<Ref<Object>> clumps = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::DIRT_CLUMP);
  // The component is tested on its own because IsTaken also answers true without one, and a thief
  // ignores that answer; the sort below would then use a null reference.
  std::erase_if(clumps, [&](const Ref<Object>& clump) {
    return !clump->Get<InteractableBase>() || std::ranges::count(outOfReach, clump) > 0 ||
           (IsTaken(*clump) && !IsThief(ai));
  });
  // The number of dogs with an eye on a clump counts first and the distance to the site second: a
  // clump 8 metres off that nobody watches comes before one at 2 metres with one watcher.
  std::ranges::stable_sort(clumps, {}, [&](const Ref<Object>& clump) {
    return std::pair(clump->Get<InteractableBase>()->GetFocusList().size(), (clump->Position() - site).Length());
  });
  // Stops at the first clump for which work starts. Those without a path are struck off for the
  // rest of this fixation.
  return std::ranges::any_of(clumps, [&](const Ref<Object>& clump) {
    // Kept so that the next call can tell which clump the failed trip was for.
    wantedClump = clump;
    if (ai.CanWalkTo(*clump)) return StartWork(ai, FixationType::GATHER_DIRT, site, clump);
    outOfReach.push_back(clump);
    return false;
  });
}

bool FixationBuildDen::IsTaken(const Object& clump) const {
  const Ref<InteractableBase> interactable = clump.Get<InteractableBase>();
  return !interactable || interactable->IsObjectInUseByAnotherDog(ai.GetDogID());
}

/// Another dog has taken the clump that this one was going for.
bool FixationBuildDen::IsBeatenToIt() const {
  const Ref<Object> clump =
      currentRunningBehavior->fixationType == FixationType::GATHER_DIRT ? currentRunningBehavior->GetTarget() : nullptr;
  // What the dog carries itself is never lost to another, and a thief does not give up a clump
  // because somebody has it.
  return clump && ai.object->Get<MouthController>()->GetCarriedObject() != clump && IsTaken(*clump) && !IsThief(ai);
}

// --- digging it larger

void FixationExpandDen::ScoreAndAddFixations(DogAI& ai, FixationOffers& offers) {
  static constexpr float fixationScoreMultiplier = 10;
  if (IsOldEnoughForDens(ai) && DogDenManager::CanDogAccessAndExpandAnyCompletedDen(ai.GetDogID()))
    offers.Add(FixationType::EXPAND_DEN, baseScore * fixationScoreMultiplier);
}

bool FixationExpandDen::FindNewBehavior() {
  // Once an expansion has been started no den is looked up, so one fixation digs at most one
  // chamber.
  const auto denUID =
      hasRunBehavior ? std::nullopt : DogDenManager::CanDogAccessAndExpandAnyCompletedDen(ai.GetDogID());
  if (!denUID) return false;
  // Carrying dirt out leaves hasRunBehavior unset, so a later call can still go on to the digging.
  if (!DenInteriorManager::GetAllContainedObjects(*denUID, TagsEnum::DIRT_CLUMP, false).empty())
    return StartWork(ai, FixationType::REMOVE_DIRT_FROM_DEN);

  const Ref<DenExpansion> expansion =
      DenInteriorManager::GetInteriorForDenID(*denUID)->Get<DogDenInterior>()->GetFreeDenExpansion();
  // The expansion is stored and registered only after the work has started: before that,
  // GetCurrentBehavior would not be the new behaviour, and a failed start would leave the dog
  // registered.
  if (!StartWork(ai, FixationType::EXPAND_DEN, expansion->GetCurrentExpansionTransform()->Position())) return false;
  ai.GetCurrentBehavior()->storedDenExpansion = expansion;
  expansion->RegisterDog(ai.GetDogID());
  hasRunBehavior = true;
  return true;
}
