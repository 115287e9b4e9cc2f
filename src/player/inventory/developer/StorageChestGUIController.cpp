/*
 * Shows the chest's records and the loose things as two lists with one selection between them,
 * held as isStoredSelected and selectedIndex. After a button press both lists are built anew from
 * the chest and the registry, as indexes shift when something moves. An entry's place in stored
 * equals its record's index in the chest, on which taking out and trashing rely.
 */
#include "player/inventory/developer/StorageChestGUIController.h"

#include "core/objects/ObjectID.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/developer/StorageChest.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(StorageChestGUIController)

void StorageChestGUIController::SetStorageRef(Ref<StorageChest> chest) {
  storageChestRef = chest;
  RefreshBoxes();
}

void StorageChestGUIController::RefreshBoxes() {
  storedBoxes->Clear();
  lyingBoxes->Clear();
  stored.clear();
  lying.clear();
  for (const SaveableTaggedObject& record : storageChestRef->GetAllContainedItems())
    AddEntry(true, Global<InventoryManager>()->GetItemForPath(record.itemPath), nullptr);
  for (const Ref<Object>& thing : StorageChest::StorableObjects()) AddEntry(false, thing->Get<ObjectID>()->item, thing);

  // Taking out the last of 3 records leaves index 2 with a count of 2, so the selection falls back
  // to 0. If the list has become empty, the other one is tried.
  const size_t count = EntriesOf(isStoredSelected).size();
  SelectBox(count > 0 ? isStoredSelected : !isStoredSelected, selectedIndex < count ? selectedIndex : 0);
}

void StorageChestGUIController::AddEntry(bool isStored, const InventoryItem* item, Ref<Object> thing) {
  const Ref<KitPiece> box = (isStored ? storedBoxes : lyingBoxes)->Add(*item, 1);
  // The size before the push_back is the index this entry is about to get.
  box->OnClick([this, isStored, index = EntriesOf(isStored).size()] { SelectBox(isStored, index); });
  EntriesOf(isStored).push_back({box, item, thing});
}

void StorageChestGUIController::SelectBox(bool isStored, size_t index) {
  isStoredSelected = isStored;
  selectedIndex = index;
  // Null when both lists are empty, which also makes all three buttons unusable.
  const Entry* selected = index < EntriesOf(isStored).size() ? &EntriesOf(isStored)[index] : nullptr;
  for (const std::vector<Entry>* list : {&stored, &lying})
    for (const Entry& entry : *list) entry.box->isSelected = &entry == selected;
  storeButton->isUsable = selected && !isStored;
  removeButton->isUsable = trashButton->isUsable = selected && isStored;
  selectedItemIcon->SetIcon(selected ? selected->item->icon : "");
  itemNameText->text = selected ? selected->item->GetName() : "";
}

void StorageChestGUIController::OnStoreItemPressed() {
  storageChestRef->Store(lying.at(selectedIndex).thing);
  RefreshBoxes();
}

void StorageChestGUIController::OnRemoveItemPressed() {
  storageChestRef->TakeOut(selectedIndex);
  RefreshBoxes();
  // The refresh above can miss the thing just taken out, which is not yet registered, so another
  // follows two frames later.
  Run(RefreshWhenRegistered());
}

/// A new object enters the registry at the end of its first frame.
Routine StorageChestGUIController::RefreshWhenRegistered() {
  co_await NextFrame();
  co_await NextFrame();
  RefreshBoxes();
}

void StorageChestGUIController::OnTrashItemPressed() {
  storageChestRef->Trash(selectedIndex);
  RefreshBoxes();
}
