#pragma once
#include <functional>
#include <map>

#include "core/registry/Global.h"
#include "dog/registry/roster/DogRequest.h"
#include "engine/scene/Object.h"
#include "persistence/records/DogRecords.h"

class PlayerInventory;

/// Which dogs are in the world, by their id. The player's stored records of them are in his inventory.
class DogRegistration : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_REGISTRATION;

  /// Makes a dog over the next frames and registers it; then the request's callback gets it. So far all wishes are
  /// fulfilled at the same time.
  void RequestNewDog(DogRequest request, bool playerOwned, bool useTemporaryID = false);

  /// Replaces one of the player's dogs, in a puff, by one made from its record. Without `saveGene` the record keeps
  /// the genome that it has.
  void RebuildDog(Ref<Object> dog, bool saveGene = true);

  void RegisterDog(Ref<Object> dog, bool playerOwned);
  /// The dog goes away.
  void OnDogRemoved(Ref<Object> dog, bool fromTravel);
  void OnCocoonRemoved(Ref<Object> cocoon, uint64_t cocoonDogID);
  void OnDogDestroyed(uint64_t dogID) { dogs.erase(dogID); }

  /// In the order in which they were registered.
  std::vector<Ref<Object>> GetAllDogs() const;
  Ref<Object> GetDogFromID(uint64_t UID) const;
  uint64_t GetIDFromDog(Ref<Object> dog) const;

  /// Writes a dog that the player owns into its stored record.
  void SaveDog(Ref<Object> dog, bool inWorld, bool inCocoon, bool saveGene);
  std::vector<SaveableDog> GetAllOwnedDogs() const;
  std::optional<SaveableDog> GetSaveableDogFromID(uint64_t dogID) const;
  std::optional<SaveableDog> GetSaveableDogFromDog(Ref<Object> dog) const;
  void UpdateSaveableDog(const SaveableDog& record);

  /// Keeps this dog and all others from standing on each other's collision helpers (DogCollision.cpp).
  void UpdateDogCollision(Object& dog) const;

  /// Moves the stored dog of a lost cocoon to the storage.
  void RemoveUnlinkedCocoon(uint64_t associatedDogID);

  /// Removes an object that must neither be saved nor go back to the inventory.
  static void SafeDestroy(Ref<Object> removed, bool fromTravel);

  bool TryImportDog(const std::string& dogCode, const std::function<void(Ref<Object>)>& callback);

 private:
  PlayerInventory* Inventory() const;

  Template genePillParticles{"Particles/genePill"};
  FIELDS(genePillParticles)

  std::map<uint64_t, Ref<Object>> dogs;
  std::vector<Ref<Object>> registered;  // in that order
};
