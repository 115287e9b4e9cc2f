#pragma once
#include "engine/scene/Component.h"

class KitPiece;
class TextLabel;
class ThingBoxes;
struct InventoryItem;

/// What the windows of plots and of holes have in common: boxes of items, and the chosen one on a stage.
class PlantPicker : public Component {
 public:
  void Clear();
  /// The first one is chosen at once.
  void Add(const InventoryItem& item, int count, Callback onChosen = {});
  /// Nothing happens for an item that has no box.
  void Choose(const InventoryItem* item);
  const InventoryItem* Chosen() const { return chosen; }

  void Close();
  void Begin() override;

 private:
  struct Entry {
    const InventoryItem* item;
    Ref<KitPiece> box;
    Callback onChosen;
  };
  std::vector<Entry> entries;
  const InventoryItem* chosen = nullptr;

  Ref<ThingBoxes> boxes;
  Ref<Object> details;  // all that shows only while something is chosen
  Ref<KitPiece> stage;
  Ref<TextLabel> nameText, descriptionText;
  FIELDS(boxes, details, stage, nameText, descriptionText)
};
