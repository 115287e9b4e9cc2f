#include "player/inventory/PlayerInventory.h"

void PlayerInventory::AddObjectToIventory(const InventoryItem* objectToAdd, int num, bool /*fromLoad*/) {
  if (num <= 0)
    return Log::Error("Invalid number of objects (" + std::to_string(num) + ") specified for AddObjectToIventory.");
  if (!objectToAdd) return;
  const auto held = std::ranges::find(heldItems, objectToAdd, &std::pair<const InventoryItem*, int>::first);
  if (held != heldItems.end()) held->second += num;
  else heldItems.push_back({objectToAdd, num});
}

int PlayerInventory::GetNumberOfItemHeld(const InventoryItem* item) const {
  for (const auto& [held, count] : heldItems)
    if (held == item) return count;
  return 0;
}

void PlayerInventory::AddDogCoreToInventory(const SaveableDogCore& core, bool /*fromLoad*/) {
  heldDogCores.push_back(core);
}

void PlayerInventory::AddEggToInventory(const SaveableDogEgg& egg, bool /*fromLoad*/) {
  heldEggs.push_back(egg);
}

bool PlayerInventory::IsDogUIDOwned(uint64_t dogID) const {
  return std::ranges::count(dogs, dogID, &SaveableDog::dogID) > 0;
}

void PlayerInventory::UpdateDog(const SaveableDog& record) {
  const auto known = std::ranges::find(dogs, record.dogID, &SaveableDog::dogID);
  if (known != dogs.end()) *known = record;
  else dogs.push_back(record);
}
