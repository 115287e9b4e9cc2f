/*
 * Rebuilds the list of held items of one kind and keeps one box selected, whose icon, name and
 * description fill the detail view.
 */
#include "player/inventory/developer/ItemBoxes.h"

#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ItemBoxes)

void ItemBoxes::SetItemType(ItemType kind) {
  type = kind;
  // Reset before the refill, so that the loop's first item becomes the selection. With nothing
  // held it stays null, and itemInfo is hidden.
  selected = nullptr;
  boxes->Clear();
  for (const auto& [held, count] : Global<InventoryManager>()->playerInventory.GetHeldItemsOfType(type)) {
    const Ref<KitPiece> box = boxes->Add(*held, count);
    box->OnClick([this, item = held, box] { Select(item, box); });
    if (!selected) Select(held, box);
  }
  itemInfo->Activate(selected);
}

void ItemBoxes::Select(const InventoryItem* item, Ref<KitPiece> box) {
  if (selectedBox) selectedBox->isSelected = false;
  selected = item;
  selectedBox = box;
  box->isSelected = true;
  itemPreview->SetIcon(item->icon);
  itemName->text = item->GetName();
  itemDescription->text = item->GetDescription();
}
