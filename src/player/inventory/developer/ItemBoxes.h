#pragma once
#include "player/inventory/InventoryItem.h"

class KitPiece;
class TextLabel;
class ThingBoxes;

/// Lists the held items of one kind, and shows the selected one in large.
class ItemBoxes : public Component {
 public:
  /// Lists them anew and selects the first.
  void SetItemType(ItemType kind);
  void Refresh() { SetItemType(type); }
  /// None while the list is empty.
  const InventoryItem* GetSelectedObject() const { return selected; }

  void Begin() override { Refresh(); }

 private:
  void Select(const InventoryItem* item, Ref<KitPiece> box);

  ItemType type = ItemType::FOOD;
  Ref<ThingBoxes> boxes;
  Ref<KitPiece> itemPreview;
  Ref<TextLabel> itemName, itemDescription;
  Ref<Object> itemInfo;  // with all that acts on the item; there while one is selected
  FIELDS(type, boxes, itemPreview, itemName, itemDescription, itemInfo)

  const InventoryItem* selected = nullptr;
  Ref<KitPiece> selectedBox;
};
