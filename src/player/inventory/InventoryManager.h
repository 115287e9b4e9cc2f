#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Component.h"
#include "player/inventory/Catalogue.h"
#include "player/inventory/InventoryItem.h"
#include "player/inventory/PlayerInventory.h"

struct GrowableObject;
struct RoomCustomizationObject;

/// The catalogue of all items, crops and room objects, loaded once, and what the player has of them.
class InventoryManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::INVENTORY_MANAGER;

  PlayerInventory playerInventory{*this};

  std::vector<const InventoryItem*> debugStartingItems;  // held until a game is loaded
  std::vector<SaveableDogEgg> debugStartingEggs;
  const InventoryItem* dogCoreItem = nullptr;  // what a stored core comes out as
  FIELDS(debugStartingItems, debugStartingEggs, dogCoreItem)

  // --- The catalogue. Saved games name its entries by their paths; no entry has the empty path.

  const std::vector<const InventoryItem*>& AllItems() const { return items.All(); }
  std::vector<const InventoryItem*> GetAllItemsOfType(ItemType type) const;
  std::string GetPathForItem(const InventoryItem* item) const { return items.PathOf(item); }
  const InventoryItem* GetItemForPath(const std::string& path) const { return items.At(path); }

  const std::vector<const GrowableObject*>& GetAllGrowables() const { return growables.All(); }
  std::string GetPathForGrowable(const GrowableObject* crop) const { return growables.PathOf(crop); }
  const GrowableObject* GetGrowableForPath(const std::string& path) const { return growables.At(path); }

  using RoomObject = RoomCustomizationObject;
  const std::vector<const RoomObject*>& AllCustomizationObjects() const { return roomObjects.All(); }
  std::string GetPathForCustomizationObject(const RoomObject* entry) const { return roomObjects.PathOf(entry); }
  const RoomObject* GetCustomizationObjectForPath(const std::string& path) const { return roomObjects.At(path); }

  /// By its name, in any case and with "_" for a blank, or else the last one that has these letters in its name.
  const InventoryItem* GetItemByName(const std::string& itemName) const;
  /// The first one that has these letters in the name that the player reads.
  const RoomObject* GetCustomizationObjectByName(const std::string& name) const;

  /// Drawn by rarity from that set and, half as often, from the items of no set. None when there are none.
  const InventoryItem* GetRandomItemOfType(ItemType type, ItemSet set) const;

  // --- what the player has

  /// With no record he has nothing.
  void LoadInventory(const SaveableInventory* record) { playerInventory.LoadSavedInventory(record); }
  std::vector<const InventoryItem*> GetHeldItemsOfType(ItemType type) const;

  /// Takes one out of the inventory and into the home.
  void UseItem(const InventoryItem* item, Vector3 position);
  /// Throws one away.
  void TossItem(const InventoryItem* item) { playerInventory.RemoveObjectFromInventory(item, 1); }

  /// New items, brought into the home one after the other.
  void SpawnMultipleItems(const InventoryItem* item, int num, Vector3 position);
  void SpawnItemList(std::vector<const InventoryItem*> list, Vector3 position);

  void Created() override;

 private:
  void LoadInventoryObjects();
  Routine SpawnItemListRoutine(std::vector<const InventoryItem*> list, Vector3 position);

  Catalogue<InventoryItem> items;
  Catalogue<GrowableObject> growables;
  Catalogue<RoomObject> roomObjects;
};
