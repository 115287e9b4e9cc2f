#include "player/inventory/InventoryManager.h"

#include "core/util/ListUtil.h"
#include "engine/scene/World.h"
#include "gut_garden/garden/GrowableObject.h"
#include "home/DogHome.h"
#include "persistence/settings/GlobalProperties.h"
#include "player/inventory/RoomCustomizationObject.h"

COMPONENT(InventoryManager)

void InventoryManager::Created() {
  LoadInventoryObjects();
  playerInventory.InitFoodUnlocks();
  for (const InventoryItem* item : debugStartingItems) playerInventory.AddObjectToIventory(item, 1, false);
  for (const SaveableDogEgg& egg : debugStartingEggs) playerInventory.AddEggToInventory(egg, false);
}

void InventoryManager::LoadInventoryObjects() {
  for (const std::string folder : {"Food", "Toys", "Eggs", "Special", "SeedPackets", "DenUpgrades"})
    items.AddFolder("Items/" + folder);
  growables.AddFolder("Items/GrowableObject/Food");
  for (const std::string folder :
       {"Toys", "Misc", "Walls", "Carpet", "Plants", "Puddles", "Gardening", "Decoration", "Wallpaper",
        "Wallpaper/Wavy", "Wallpaper/Bricks", "Wallpaper/Hotdogs", "Wallpaper/ZigZag"})
    roomObjects.AddFolder("RoomCustomization/" + folder);
}

std::vector<const InventoryItem*> InventoryManager::GetAllItemsOfType(ItemType type) const {
  std::vector<const InventoryItem*> found;
  for (const InventoryItem* item : AllItems())
    if (item->type == type) found.push_back(item);
  return found;
}

static std::string InLowerCase(std::string text) {
  for (char& letter : text) letter = char(std::tolower(uint8_t(letter)));
  return text;
}

static std::string WithBlanks(std::string text) {
  std::ranges::replace(text, '_', ' ');
  return text;
}

const InventoryItem* InventoryManager::GetItemByName(const std::string& itemName) const {
  const std::string wanted = InLowerCase(WithBlanks(itemName));
  const InventoryItem* similar = nullptr;
  for (const InventoryItem* item : AllItems()) {
    if (!item->itemBlueprint) continue;
    const std::string name = InLowerCase(WithBlanks(item->itemName));
    if (name == wanted) return item;
    if (name.find(wanted) != name.npos) similar = item;
  }
  if (!similar) Log::Error("No matching InventoryItem found for string: " + WithBlanks(itemName));
  return similar;
}

const RoomCustomizationObject* InventoryManager::GetCustomizationObjectByName(const std::string& name) const {
  for (const RoomObject* entry : AllCustomizationObjects())
    if (InLowerCase(entry->GetName()).find(InLowerCase(name)) != name.npos) return entry;
  Log::Error("No matching RoomCustomizationObject found for string: " + name);
  return nullptr;
}

const InventoryItem* InventoryManager::GetRandomItemOfType(ItemType type, ItemSet set) const {
  std::vector<const InventoryItem*> candidates;
  std::vector<float> weights;
  for (const InventoryItem* item : GetAllItemsOfType(type)) {
    if (item->setType != set && item->setType != ItemSet::NONE) continue;
    candidates.push_back(item);
    weights.push_back(float(item->rarity) * (item->setType == set ? 1 : 0.5f));
  }
  return ListUtil::GetWeightedRandom(candidates, weights, object->world.random);
}

std::vector<const InventoryItem*> InventoryManager::GetHeldItemsOfType(ItemType type) const {
  std::vector<const InventoryItem*> found;
  for (const auto& [item, count] : playerInventory.GetHeldItemsOfType(type)) found.push_back(item);
  return found;
}

void InventoryManager::UseItem(const InventoryItem* item, Vector3 position) {
  const auto home = Global<DogHome>();
  if (!home) return;
  playerInventory.RemoveObjectFromInventory(item, 1);
  home->TrySpawnItem(item, position, std::nullopt, true);
}

void InventoryManager::SpawnMultipleItems(const InventoryItem* item, int num, Vector3 position) {
  SpawnItemList(std::vector(size_t(std::max(num, 0)), item), position);
}

void InventoryManager::SpawnItemList(std::vector<const InventoryItem*> list, Vector3 position) {
  Run(SpawnItemListRoutine(std::move(list), position));
}

/// Each has to look for a free place, so they share no frame.
Routine InventoryManager::SpawnItemListRoutine(std::vector<const InventoryItem*> list, Vector3 position) {
  for (const InventoryItem* item : list) {
    playerInventory.AddObjectToIventory(item, 1, false);
    UseItem(item, position);
    co_await Seconds(GlobalProperties::standardTimeslice);
  }
}
