#include "player/inventory/PlayerInventory.h"

#include "dog/genome/GeneMigration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "persistence/records/SaveFile.h"
#include "player/inventory/InventoryManager.h"

using HeldItem = PlayerInventory::Counts::value_type;
static constexpr int mostOfAKind = 1'000'000;  // so that no saved count can overflow

void PlayerInventory::AddObjectToIventory(const InventoryItem* objectToAdd, int num, bool fromLoad) {
  if (num <= 0)
    return Log::Error("Invalid number of objects (" + std::to_string(num) + ") specified for AddObjectToIventory.");
  if (!objectToAdd) return;
  auto held = std::ranges::find(heldItems, objectToAdd, &HeldItem::first);
  if (held == heldItems.end()) held = heldItems.insert(held, {objectToAdd, 0});
  held->second += std::min(num, mostOfAKind - held->second);
  const bool isForToyBox = objectToAdd->type == ItemType::TOY || objectToAdd->type == ItemType::CAPSULE;
  if (isForToyBox && !fromLoad) toyStored(objectToAdd);
}

void PlayerInventory::RemoveObjectFromInventory(const InventoryItem* objectToRemove, int num) {
  if (num <= 0)
    return Log::Error("Invalid number of objects (" + std::to_string(num) +
                      ") specified for RemoveObjectFromInventory.");
  const std::string name = objectToRemove ? objectToRemove->itemName : "nothing";
  const auto held = std::ranges::find(heldItems, objectToRemove, &HeldItem::first);
  if (held == heldItems.end())
    return Log::Error("Attempting to remove an object: " + name +
                      " from the inventory but the player doesn't have any.");
  if (held->second < num)
    Log::Error("Attempting to remove more objects of type: " + name + " from our inventory than we currently own.");
  held->second -= num;
  if (held->second <= 0) heldItems.erase(held);
}

int PlayerInventory::GetNumberOfItemHeld(const InventoryItem* item) const {
  const auto held = std::ranges::find(heldItems, item, &HeldItem::first);
  return held != heldItems.end() ? held->second : 0;
}

PlayerInventory::Counts PlayerInventory::GetHeldItemsOfType(ItemType type) const {
  Counts found = heldItems;
  std::erase_if(found, [&](const HeldItem& held) { return held.first->type != type; });
  return found;
}

void PlayerInventory::MarkItemAsNew(const InventoryItem* item) {
  if (!item || IsSpecificItemNew(item)) return;
  newItems.push_back(item);
  newItemsChanged();
}

void PlayerInventory::ClearNewItems() {
  newItems.clear();
  newItemsChanged();
}

bool PlayerInventory::IsSpecificItemNew(const InventoryItem* item) const {
  return std::ranges::count(newItems, item) > 0;
}

void PlayerInventory::AddDogCoreToInventory(const SaveableDogCore& core, bool fromLoad) {
  heldDogCores.push_back(core);
  if (fromLoad) MigrateSaveableDogGene(heldDogCores.back().dogGene);
  if (const auto dogs = GlobalIfAny<DogRegistration>()) dogs->CacheThumbnailForCore(heldDogCores.back());
}

void PlayerInventory::RemoveDogCoreFromInventory(const SaveableDogCore* core) {
  if (heldDogCores.remove_if([&](const SaveableDogCore& held) { return &held == core; }) == 0)
    Log::Error("Attempting to remove a dog core from our inventory but it doesn't look like it exists.");
}

std::vector<SaveableDogCore*> PlayerInventory::GetHeldDogCores() {
  std::vector<SaveableDogCore*> cores;
  for (SaveableDogCore& core : heldDogCores) cores.push_back(&core);
  return cores;
}

void PlayerInventory::AddEggToInventory(const SaveableDogEgg& egg, bool fromLoad) {
  heldEggs.push_back(egg);
  if (fromLoad && egg.fertilized) MigrateSaveableDogGene(heldEggs.back().associatedGene);
}

void PlayerInventory::RemoveEggFromInventory(const SaveableDogEgg* egg) {
  if (heldEggs.remove_if([&](const SaveableDogEgg& held) { return &held == egg; }) == 0)
    Log::Error("Attempting to remove an egg: SaveableDogEgg from the inventory but the player doesn't own it.");
}

void PlayerInventory::RemoveUnfertilizedEggFromInventory() {
  const auto egg = std::ranges::find(heldEggs, false, &SaveableDogEgg::fertilized);
  if (egg == heldEggs.end()) return Log::Error("No unfertilized egg found, so removal could not occur.");
  heldEggs.erase(egg);
}

std::vector<const SaveableDogEgg*> PlayerInventory::GetHeldEggs(bool fertilized) const {
  std::vector<const SaveableDogEgg*> eggs;
  for (const SaveableDogEgg& egg : heldEggs)
    if (egg.fertilized == fertilized) eggs.push_back(&egg);
  return eggs;
}

void PlayerInventory::InitFoodUnlocks() {
  foodUnlockStatus.clear();
  for (const InventoryItem* food : managerRef.GetAllItemsOfType(ItemType::FOOD))
    foodUnlockStatus[managerRef.GetPathForItem(food)] = food->startUnlocked;
}

void PlayerInventory::UnlockFood(const InventoryItem* food) {
  if (food) foodUnlockStatus[managerRef.GetPathForItem(food)] = true;
}

bool PlayerInventory::GetUnlockStatusForFood(const InventoryItem* food) const {
  const auto found = foodUnlockStatus.find(managerRef.GetPathForItem(food));
  return found != foodUnlockStatus.end() && found->second;
}

void PlayerInventory::Clear() {
  heldItems.clear();
  ClearNewItems();
  heldDogCores.clear();
  heldEggs.clear();
  InitFoodUnlocks();
}

SaveableInventory PlayerInventory::GetSavedInventory() const {
  SaveableInventory record;
  for (const auto& [item, count] : heldItems) record.heldItems.push_back({managerRef.GetPathForItem(item), count});
  for (const InventoryItem* item : newItems) record.newItems.push_back({managerRef.GetPathForItem(item)});
  record.heldDogCores.assign(heldDogCores.begin(), heldDogCores.end());
  record.heldEggs.assign(heldEggs.begin(), heldEggs.end());
  record.foodUnlockStatus = SerializableDictionary<std::string, bool>(foodUnlockStatus);
  return record;
}

void PlayerInventory::LoadSavedInventory(const SaveableInventory* record) {
  Clear();
  if (!record) return;
  for (const SaveableInventoryItem& held : record->heldItems)
    AddObjectToIventory(managerRef.GetItemForPath(held.itemPath), held.numHeld, true);
  for (const SaveableDogCore& core : record->heldDogCores) AddDogCoreToInventory(core, true);
  for (const SaveableDogEgg& egg : record->heldEggs) AddEggToInventory(egg, true);
  for (const SaveableInventoryItem& marked : record->newItems)
    MarkItemAsNew(managerRef.GetItemForPath(marked.itemPath));

  std::map<std::string, bool> savedFoods;
  record->foodUnlockStatus.Load(savedFoods);
  for (const auto& [path, isUnlocked] : savedFoods) foodUnlockStatus[path] = isUnlocked;
}
