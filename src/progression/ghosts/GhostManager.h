#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Template.h"

class DogMemorial;

/// The ghosts of memorialized dogs. Each memorial has at most one, which comes by chance, sooner in a spooky room, or
/// when it is called, and stays for some minutes. A ghost walks through dogs, gives way to a living one, and is never
/// saved. Memorials go by their ids as placed objects.
class GhostManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::GHOST_MANAGER;
  /// Who has claimed this goal may call ghosts.
  static constexpr const char* ghostGoalID = "Scary!";

  void RegisterNewMemorial(uint64_t memorialID);
  /// Its ghost goes with it.
  void UnregisterMemorial(uint64_t memorialID);
  const std::vector<uint64_t>& GetAllMemorialIDs() const { return activeMemorialIDs; }

  void SpawnGhost(uint64_t memorialID);
  bool IsGhostSpawnedForMemorial(uint64_t memorialID) const;
  bool IsGhostSpawningForMemorial(uint64_t memorialID) const;
  /// False for anything that is no present ghost.
  bool IsGhostNearRemovalTime(Ref<Object> ghost) const;
  int GetGhostCount() const { return int(visits.size()); }

  void DespawnGhost(uint64_t memorialID);
  /// Makes room for a living dog.
  void DespawnOldestGhost();
  /// The player sends this one away.
  void BanishGhost(Ref<Object> ghost);
  /// A ghost has gone some other way.
  void DeIndexGhostIfFound(uint64_t ghostID);

  void UpdateGhostCollisionsForNewDog(Ref<Object> dog) const;

  void EachFrame() override;

 private:
  struct Visit {
    uint64_t memorialID, ghostID;
    Ref<Object> ghost;
    float secondsLeft;
  };

  void CheckForGhosts();
  void OnGhostSpawned(Ref<Object> ghost, uint64_t memorialID, const std::string& name);
  void Vanish(Object& ghost);

  Template ghostSpawnParticles, ghostDespawnParticles;
  std::string ghostSpawnSound = "dog_ghost_spawn", ghostDespawnSound = "dog_ghost_despawn";
  float ghostCheckTime = 30, currentGhostCheckTimer = 30;  // seconds between two rounds of rolls
  int maxGravesToCheckPerCycle = 15;
  float defaultMemorialGhostChance = 0.005f,
        maximumMemorialGhostChance = 0.02f;       // in a plain and in the spookiest room
  float ghostLifeLow = 200, ghostLifeHigh = 500;  // seconds
  float ghostAlmostGoneTime = 90;                 // seconds left
  FIELDS(ghostSpawnParticles, ghostDespawnParticles, ghostSpawnSound, ghostDespawnSound, ghostCheckTime,
         currentGhostCheckTimer, maxGravesToCheckPerCycle, defaultMemorialGhostChance, maximumMemorialGhostChance,
         ghostLifeLow, ghostLifeHigh, ghostAlmostGoneTime)

  std::vector<uint64_t> activeMemorialIDs, currentlySpawningMemorialIDs;
  std::vector<Visit> visits;  // the oldest first
};
