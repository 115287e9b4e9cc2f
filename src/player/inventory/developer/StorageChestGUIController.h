#pragma once
#include "engine/scene/Template.h"

struct InventoryItem;
class KitPiece;
class StorageChest;
class TextLabel;
class ThingBoxes;

/// The window of a storage chest: what is in it, what lies about, and the buttons that move things between the two.
class StorageChestGUIController : public Component {
 public:
  void SetStorageRef(Ref<StorageChest> chest);

 private:
  struct Entry {
    Ref<KitPiece> box;
    const InventoryItem* item;
    Ref<Object> thing;  // none in the chest
  };

  /// The selection keeps its list and its place in it where it can.
  void RefreshBoxes();
  void AddEntry(bool isStored, const InventoryItem* item, Ref<Object> thing);
  void SelectBox(bool isStored, size_t index);
  std::vector<Entry>& EntriesOf(bool isStored) { return isStored ? stored : lying; }
  Routine RefreshWhenRegistered();

  void OnStoreItemPressed();
  void OnRemoveItemPressed();
  void OnTrashItemPressed();

  Ref<ThingBoxes> storedBoxes, lyingBoxes;
  Ref<KitPiece> selectedItemIcon, storeButton, removeButton, trashButton;
  Ref<TextLabel> itemNameText;
  FIELDS(storedBoxes, lyingBoxes, selectedItemIcon, storeButton, removeButton, trashButton, itemNameText)
  CALLS(OnStoreItemPressed, OnRemoveItemPressed, OnTrashItemPressed)

  Ref<StorageChest> storageChestRef;
  std::vector<Entry> stored, lying;
  bool isStoredSelected = true;
  size_t selectedIndex = 0;
};
