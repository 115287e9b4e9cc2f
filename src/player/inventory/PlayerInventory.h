#pragma once
#include <list>
#include <map>
#include <utility>
#include <vector>

#include "engine/scene/Signal.h"
#include "persistence/records/DogRecords.h"

struct InventoryItem;
class InventoryManager;
enum class ItemType;
struct SaveableInventory;

/// What the player owns outside of the world. A request that cannot be met is logged.
class PlayerInventory {
 public:
  explicit PlayerInventory(const InventoryManager& manager) : managerRef(manager) {}

  // --- items, counted, in the order in which they came in

  using Counts = std::vector<std::pair<const InventoryItem*, int>>;
  void AddObjectToIventory(const InventoryItem* objectToAdd, int num, bool fromLoad);
  /// Taking more than there are takes all.
  void RemoveObjectFromInventory(const InventoryItem* objectToRemove, int num);
  int GetNumberOfItemHeld(const InventoryItem* item) const;
  const Counts& GetHeldItems() const { return heldItems; }
  Counts GetHeldItemsOfType(ItemType type) const;
  Signal<const InventoryItem*> toyStored;  // in play; an unopened capsule counts as one

  // --- marks on items that the player has not looked at

  void MarkItemAsNew(const InventoryItem* item);
  bool DoesInventoryHaveNewItems() const { return !newItems.empty(); }
  bool IsSpecificItemNew(const InventoryItem* item) const;
  const std::vector<const InventoryItem*>& GetAllNewItems() const { return newItems; }
  void ClearNewItems();
  Signal<> newItemsChanged;

  // --- Cores and eggs. Each is known by its address, which holds for as long as it is in here.

  void AddDogCoreToInventory(const SaveableDogCore& core, bool fromLoad);
  void RemoveDogCoreFromInventory(const SaveableDogCore* core);
  std::vector<SaveableDogCore*> GetHeldDogCores();
  int GetNumberOfHeldDogCores() const { return int(heldDogCores.size()); }
  SaveableDogCore* GetFirstSavedDogCore() { return heldDogCores.empty() ? nullptr : &heldDogCores.front(); }

  void AddEggToInventory(const SaveableDogEgg& egg, bool fromLoad);
  void RemoveEggFromInventory(const SaveableDogEgg* egg);
  /// The oldest one.
  void RemoveUnfertilizedEggFromInventory();
  std::vector<const SaveableDogEgg*> GetHeldEggs(bool fertilized) const;
  int GetNumberOfHeldEggs(bool fertilized) const { return int(GetHeldEggs(fertilized).size()); }

  // --- foods that the dispenser may offer

  void InitFoodUnlocks();
  void UnlockFood(const InventoryItem* food);
  bool GetUnlockStatusForFood(const InventoryItem* food) const;

  // --- all of it

  void Clear();
  SaveableInventory GetSavedInventory() const;
  /// What the catalogue does not know is left out. With no record the inventory is that of a new game.
  void LoadSavedInventory(const SaveableInventory* record);

 private:
  const InventoryManager& managerRef;
  Counts heldItems;
  std::vector<const InventoryItem*> newItems;
  std::list<SaveableDogCore> heldDogCores;
  std::list<SaveableDogEgg> heldEggs;
  std::map<std::string, bool> foodUnlockStatus;  // by catalogue path
};
