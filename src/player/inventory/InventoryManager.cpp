#include "player/inventory/InventoryManager.h"

#include "core/registry/ObjectRegistration.h"
#include "home/DogHome.h"
#include "persistence/settings/GlobalProperties.h"

COMPONENT(InventoryManager)

void InventoryManager::LoadInventoryObjects() {
  allItems.clear();
  for (const char* folder : {"Food", "Toys", "Eggs", "Special", "SeedPackets", "DenUpgrades"})
    std::ranges::copy(Resources::LoadAll<InventoryItem>("Items/" + std::string(folder)), std::back_inserter(allItems));
}

const InventoryItem* InventoryManager::GetItemForPath(const std::string& path) const {
  for (const InventoryItem* item : allItems)
    if (GetPathForItem(item) == path) return item;
  return nullptr;
}

static std::string Plain(std::string text) {
  for (char& letter : text) letter = letter == '_' ? ' ' : char(std::tolower(uint8_t(letter)));
  return text;
}

const InventoryItem* InventoryManager::GetItemByName(const std::string& itemName) const {
  const std::string wanted = Plain(itemName);
  for (const InventoryItem* item : allItems)
    if (item->itemBlueprint && Plain(item->itemName) == wanted) return item;
  for (const InventoryItem* item : allItems)
    if (item->itemBlueprint && Plain(item->itemName).find(wanted) != std::string::npos) return item;
  return nullptr;
}

void InventoryManager::SpawnMultipleItems(const InventoryItem* item, int num, Vector3 position) {
  Run(SpawnMultipleItemsRoutine(GetPathForItem(item), num, position));
}

/// Each has to look for a free place, so they share no frame.
Routine InventoryManager::SpawnMultipleItemsRoutine(std::string path, int num, Vector3 position) {
  const Ref<DogHome> home = Global<DogHome>();
  for (int i = 0; home && i < num; ++i) {
    home->TrySpawnItem(GetItemForPath(path), position, std::nullopt, true);
    co_await Seconds(GlobalProperties::standardTimeslice);
  }
}
