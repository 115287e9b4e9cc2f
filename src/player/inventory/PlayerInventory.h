#pragma once
#include <utility>
#include <vector>

#include "persistence/records/DogRecords.h"

struct InventoryItem;

/// What the player owns outside of the world, and the stored records of his dogs and ghosts.
class PlayerInventory {
 public:
  void AddObjectToIventory(const InventoryItem* objectToAdd, int num, bool fromLoad);
  int GetNumberOfItemHeld(const InventoryItem* item) const;

  void AddDogCoreToInventory(const SaveableDogCore& core, bool fromLoad);
  void AddEggToInventory(const SaveableDogEgg& egg, bool fromLoad);

  bool IsDogUIDOwned(uint64_t dogID) const;
  /// Replaces the record of the same dog, or adds it.
  void UpdateDog(const SaveableDog& record);

  std::vector<std::pair<const InventoryItem*, int>> heldItems;  // in the order in which they came in
  std::vector<SaveableDogCore> heldDogCores;
  std::vector<SaveableDogEgg> heldEggs;
  std::vector<SaveableDog> dogs;
};
