#pragma once
#include <map>

#include "persistence/records/DogRecords.h"

/// The records of all dogs and ghosts that the player owns, wherever they are: in the world, in a cocoon, in storage.
/// A record stays at its address for as long as its dog is owned.
class DogRoster {
 public:
  /// A dog that is owned already keeps the record that it has.
  void AddOwnedDog(const SaveableDog& newDog);
  void RemoveOwnedDog(const SaveableDog& dogToRemove);
  void UpdateSaveableDog(const SaveableDog& dog);
  /// The dog leads the list from now on.
  void OnOwnedDogStored(uint64_t dogID);

  SaveableDog* GetSaveableDogByID(uint64_t dogID);
  bool IsDogUIDOwned(uint64_t dogID) const { return records.contains(dogID); }

  /// The newest first.
  const std::vector<uint64_t>& OwnedDogIDs() const { return ownedDogIDs; }
  const std::vector<uint64_t>& OwnedGhostIDs() const { return ownedGhostIDs; }

 private:
  std::map<uint64_t, SaveableDog> records;
  std::vector<uint64_t> ownedDogIDs, ownedGhostIDs;
};
