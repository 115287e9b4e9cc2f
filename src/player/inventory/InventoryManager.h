#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Component.h"
#include "player/inventory/InventoryItem.h"
#include "player/inventory/PlayerInventory.h"

/// The catalogue of all items, loaded once, and what the player has of them.
class InventoryManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::INVENTORY_MANAGER;

  PlayerInventory playerInventory;

  void Created() override { LoadInventoryObjects(); }
  void LoadInventoryObjects();
  const std::vector<const InventoryItem*>& AllItems() const { return allItems; }

  /// Empty for no item.
  std::string GetPathForItem(const InventoryItem* item) const { return Resources::PathOf(item); }
  /// Looks only through the loaded catalogue, so that a path from a record can name nothing else.
  const InventoryItem* GetItemForPath(const std::string& path) const;
  /// By its name, in any case and with "_" for a blank, or else by a part of it.
  const InventoryItem* GetItemByName(const std::string& itemName) const;

  /// Brings so many of the item into the world, one after the other.
  void SpawnMultipleItems(const InventoryItem* item, int num, Vector3 position);

 private:
  Routine SpawnMultipleItemsRoutine(std::string path, int num, Vector3 position);
  std::vector<const InventoryItem*> allItems;
};
