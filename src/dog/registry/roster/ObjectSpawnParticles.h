#pragma once
#include "dog/registry/roster/DogRequest.h"
#include "engine/drawing/effects/Particles.h"

struct InventoryItem;

/// The puff in which a dog or an item appears. Whoever places it tells it at once what it carries. It stays until that
/// is there and its particles are gone; particles that loop go on until then.
class ObjectSpawnParticles : public Component {
 public:
  // --- what it carries

  /// A dog as the request describes it, but for place and callback. One without a genome is the base dog.
  void SetSpawnNewDog(DogRequest request = {.customDogAge = DogAge::PUPPY});
  /// A stored dog.
  void SetContainedDog(const SaveableDog& newDog, std::vector<std::string> floraPool = {});
  /// A living dog, which is replaced by one made from its record. The puff follows it until then.
  void SetExistingDog(Ref<Object> newDog) { existingDog = newDog; }
  /// A dog whose object is switched off.
  void SetExistingDogToSpawn(Ref<Object> newDog) { existingDogToSpawn = newDog; }
  void SetContainedItem(const InventoryItem* newItem) { itemToSpawn = newItem; }

  // --- how

  /// Whether the replaced dog's genome goes into the record. If not, the record has a newer one.
  void SetSaveGene(bool newVal) { saveGene = newVal; }
  void SetExpectedRoom(std::optional<uint64_t> newRoomUID) { expectedRoomUID = newRoomUID; }
  void SetSpawnSoundOverride(const std::string& newSound) { dogSpawnSound = objectSpawnSound = newSound; }
  /// The puff goes along when the new dog has to be put somewhere else.
  void SetAttachToSpawnedDog() { attachToSpawnedDog = true; }
  /// Gets what has appeared, a new dog before it is put into the expected room; none when there is no room for a dog.
  void SetSpawnCallback(DogRequest::DogRequestCallback callback) { currentCallback = std::move(callback); }
  /// The dog takes a place that was kept for it.
  void SetUseReservedDog() { useReservedDog = true; }
  /// The cap counts the dog from now on.
  void RegisterRequestIntention();

  void Created() override;
  void EachFrame() override;
  void Removed() override { WithdrawIntention(); }

 private:
  void Spawn();
  void SpawnDog();
  void SpawnItem();
  void SpawnExistingDog();
  void DogCreationCallback(Ref<Object> newDog);
  bool PlaceOrStore(Object& dog);
  void Deliver(Ref<Object> spawned);
  void WithdrawIntention();

  float spawnTimer = 0.25f;  // seconds
  bool useReservedDog = false;
  std::string dogSpawnSound = "dog_spawn", objectSpawnSound = "object_spawn";
  FIELDS(spawnTimer, useReservedDog, dogSpawnSound, objectSpawnSound)

  Ref<Particles> particleSystemRef;
  std::optional<DogRequest> dogToSpawn;
  const InventoryItem* itemToSpawn = nullptr;
  Ref<Object> existingDog, existingDogToSpawn;
  std::optional<uint64_t> expectedRoomUID;
  DogRequest::DogRequestCallback currentCallback;
  bool saveGene = true, attachToSpawnedDog = false, requestIntention = false;
  bool isDone = false;
};
