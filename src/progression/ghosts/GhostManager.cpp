/*
 * Runs the visits of ghosts to memorials. A timed round of rolls, or a call from outside, leads to
 * SpawnGhost, which only starts the particles; the dog arrives later through OnGhostSpawned. Until
 * then the memorial's id is in currentlySpawningMemorialIDs, afterwards in an entry of visits, and
 * SpawnGhost looks at both to keep a memorial from having two ghosts. An entry ends when its time
 * runs out, on request, or when the ghost has gone some other way.
 */
#include "progression/ghosts/GhostManager.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/ListUtil.h"
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "home/rooms/RoomBase.h"
#include "persistence/clock/PauseController.h"
#include "persistence/settings/GameSettings.h"
#include "progression/goals/GoalsController.h"

COMPONENT(GhostManager)

// --- memorials

/// None while the player carries it about.
static Ref<DogMemorial> MemorialWithID(uint64_t memorialID) {
  const Ref<Object> placed = ObjectRegistration::registryRef->GetPlaceableObjectForUID(memorialID);
  return placed ? placed->Get<DogMemorial>() : nullptr;
}

void GhostManager::RegisterNewMemorial(uint64_t memorialID) {
  if (std::ranges::count(activeMemorialIDs, memorialID))
    return Log::Error("Trying to double-register memorial: " + std::to_string(memorialID));
  activeMemorialIDs.push_back(memorialID);
}

void GhostManager::UnregisterMemorial(uint64_t memorialID) {
  // The id goes first: a ghost still on its way has no entry to despawn, and OnGhostSpawned turns
  // it back when it no longer finds the id.
  std::erase(activeMemorialIDs, memorialID);
  DespawnGhost(memorialID);
}

bool GhostManager::IsGhostSpawnedForMemorial(uint64_t memorialID) const {
  return std::ranges::count(visits, memorialID, &Visit::memorialID);
}

bool GhostManager::IsGhostSpawningForMemorial(uint64_t memorialID) const {
  return std::ranges::count(currentlySpawningMemorialIDs, memorialID);
}

bool GhostManager::IsGhostNearRemovalTime(Ref<Object> ghost) const {
  const auto visit = std::ranges::find(visits, ghost, &Visit::ghost);
  return visit != visits.end() && visit->secondsLeft <= ghostAlmostGoneTime;
}

// --- time

void GhostManager::EachFrame() {
  if (PauseController::IsGamePaused()) return;
  currentGhostCheckTimer -= FrameSeconds();
  if (currentGhostCheckTimer <= 0) {
    currentGhostCheckTimer = ghostCheckTime;
    CheckForGhosts();
  }
  // Backwards, since DespawnGhost erases the entry: those at lower places keep their index.
  for (size_t i = visits.size(); i-- > 0;) {
    visits[i].secondsLeft -= FrameSeconds();
    if (visits[i].secondsLeft <= 0) DespawnGhost(visits[i].memorialID);
  }
}

void GhostManager::CheckForGhosts() {
  if (!GameSettings::ghostAutoSpawnEnabled || activeMemorialIDs.empty() || !currentlySpawningMemorialIDs.empty())
    return;
  const auto dogs = Global<DogRegistration>();
  const int places = std::max(dogs->GetDogCount(), dogs->GetNumberOfOwnedAndLoadingDogsIncludingGhosts());
  if (dogs->HasOutstandingDogRequests() || places >= dogs->maxDogs) return;

  // A shuffled copy gives each grave a chance when there are more than maxGravesToCheckPerCycle;
  // starting from the front each time would favour the earlier ones.
  std::vector<uint64_t> graves = activeMemorialIDs;
  ListUtil::ShuffleList(graves, object->world.random);
  int failedRolls = 0;
  for (const uint64_t memorialID : graves) {
    const Ref<DogMemorial> memorial = MemorialWithID(memorialID);
    if (!memorial || IsGhostSpawnedForMemorial(memorialID)) continue;
    // A roll above the maximum fails in any room, so the room isn't looked up. A roll of 0.01
    // needs a spookiness of a third: 0.005 + 0.015 / 3 = 0.01.
    if (const float roll = object->world.random.Fraction(); roll <= maximumMemorialGhostChance) {
      const Ref<RoomBase> room = memorial->object->Get<BoundingBoxComponent>()->GetCurrentRoom(true, true);
      if (!room) continue;
      if (roll <= Mix(defaultMemorialGhostChance, maximumMemorialGhostChance, room->GetSpookiness()))
        return SpawnGhost(memorialID);
    }
    // Graves that are carried, already have a ghost, or turn out to have no room don't use up the
    // count.
    if (++failedRolls >= maxGravesToCheckPerCycle) return;
  }
}

// --- coming

void GhostManager::SpawnGhost(uint64_t memorialID) {
  if (IsGhostSpawnedForMemorial(memorialID) || IsGhostSpawningForMemorial(memorialID))
    return Log::Error("Attempting to double-spawn ghost for memorial: " + std::to_string(memorialID));
  const Ref<DogMemorial> memorial = MemorialWithID(memorialID);
  if (!memorial) return;
  currentlySpawningMemorialIDs.push_back(memorialID);

  Object& stone = *memorial->object;
  // Closer to a small stone, but no further than 2: a scale of 0.5 gives 1, a scale of 3 gives 2.
  const float distance = 2 * std::min(stone.LocalPose().scale.x, 1.f);
  const Vector3 place = stone.Position() + stone.Rotation() * Vector3{0, 0, -distance};
  object->world.Get<Sound>().PlayAt(ghostSpawnSound, place);
  ObjectSpawnParticles& mist = *Make(ghostSpawnParticles, place)->Get<ObjectSpawnParticles>();
  const SaveableDogCore& dog = memorial->dog;
  mist.SetSpawnNewDog({.dogGene = dog.dogGene,
                       .customDogAge = dog.dogAge,
                       .isGhost = true,
                       .dogProfile = dog.dogProfile,
                       .customDogPersonality = dog.dogPersonality});
  mist.SetSpawnSoundOverride("");
  mist.RegisterRequestIntention();
  mist.SetAttachToSpawnedDog();
  mist.SetExpectedRoom(stone.Get<BoundingBoxComponent>()->GetRoomUID(false));
  // The dog arrives later, when this object or the stone may be gone; hence the check of self and
  // the copied id and name.
  mist.SetSpawnCallback([self = Ref(this), memorialID, name = dog.dogName](Ref<Object> ghost) {
    if (self) self->OnGhostSpawned(ghost, memorialID, name);
  });
}

static void LetPassThrough(Object& ghost, Object& dog) {
  Physics& physics = ghost.world.Get<Physics>();
  const std::vector<Ref<Collider>> others = dog.GetAllBelow<Collider>(Include::All);
  for (const Ref<Collider>& own : ghost.GetAllBelow<Collider>(Include::All))
    for (const Ref<Collider>& other : others) physics.Ignore(*own, *other);
}

void GhostManager::OnGhostSpawned(Ref<Object> ghost, uint64_t memorialID, const std::string& name) {
  // Before every return, or the id would stay and CheckForGhosts would not roll again.
  std::erase(currentlySpawningMemorialIDs, memorialID);
  if (!ghost) return;
  const auto dogs = Global<DogRegistration>();
  // Reaching the limit is fine here, unlike in CheckForGhosts, as the ghost itself is in the count
  // by now.
  const bool isPlaceTaken = dogs->GetNumberOfOwnedAndLoadingDogsIncludingGhosts() > dogs->maxDogs;  // while it came
  if (isPlaceTaken || !std::ranges::count(activeMemorialIDs, memorialID))
    return dogs->ReleaseAndRemoveDog(SaveableDog(*dogs->GetSaveableDogFromDog(ghost)));

  const uint64_t ghostID = dogs->GetIDFromDog(ghost);
  dogs->SetDogName(ghostID, name);
  // Added at the end, which keeps the oldest first for DespawnOldestGhost.
  visits.push_back({memorialID, ghostID, ghost, object->world.random.Between(ghostLifeLow, ghostLifeHigh)});
  // Dogs that come later get the same from UpdateGhostCollisionsForNewDog.
  for (const Ref<Object>& dog : dogs->GetAllInWorldOwnedDogs())
    if (dog != ghost) LetPassThrough(*ghost, *dog);
  GoalsController::ReportGoalEvent(GoalCondition::GHOST_SPAWN, 1);
}

void GhostManager::UpdateGhostCollisionsForNewDog(Ref<Object> dog) const {
  for (const Visit& visit : visits)
    if (visit.ghost) LetPassThrough(*visit.ghost, *dog);
}

// --- going

void GhostManager::DespawnGhost(uint64_t memorialID) {
  const auto visit = std::ranges::find(visits, memorialID, &Visit::memorialID);
  if (visit == visits.end()) return;
  const Ref<Object> ghost = visit->ghost;
  // Erased before the ghost is removed, so that a DeIndexGhostIfFound on the way finds nothing.
  // The ghost was copied out because visit is invalid from here on.
  visits.erase(visit);
  if (ghost) Vanish(*ghost);
}

void GhostManager::DespawnOldestGhost() {
  if (!visits.empty()) DespawnGhost(visits.front().memorialID);
}

void GhostManager::BanishGhost(Ref<Object> ghost) {
  const auto visit = std::ranges::find(visits, ghost, &Visit::ghost);
  if (visit != visits.end()) return DespawnGhost(visit->memorialID);
  Log::Error("Failed to find valid ghost entry for ghost: " + ghost->name);
  Vanish(*ghost);
}

// Just forgets the visit, without particles or sound, as the ghost is dealt with elsewhere.
void GhostManager::DeIndexGhostIfFound(uint64_t ghostID) {
  std::erase_if(visits, [&](const Visit& visit) { return visit.ghostID == ghostID; });
}

void GhostManager::Vanish(Object& ghost) {
  const Vector3 centre = ghost.Get<BoundingBoxComponent>()->GetBoxCenter();
  Make(ghostDespawnParticles, centre);
  object->world.Get<Sound>().PlayAt(ghostDespawnSound, centre);
  ghost.Get<GhostEatBehavior>()->DropEatenObject();  // at once: a save in this frame would look for it in vain
  const auto dogs = Global<DogRegistration>();
  // Hands over a copy, as the record belongs to the registration that is about to remove the dog.
  // A ghost without a record is destroyed directly.
  if (const SaveableDog* record = dogs->GetSaveableDogFromDog(&ghost)) dogs->ReleaseAndRemoveDog(SaveableDog(*record));
  else DogRegistration::SafeDestroy(&ghost);
}
