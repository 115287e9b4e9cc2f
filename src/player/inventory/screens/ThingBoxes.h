#pragma once
#include "engine/scene/Template.h"

class KitPiece;
struct InventoryItem;
struct RoomCustomizationObject;

/// A scroll list of boxes that show things of the catalogue. The box of Ball.json is named "BallBox".
class ThingBoxes : public Component {
 public:
  /// Counts above 1 are shown.
  Ref<KitPiece> Add(const InventoryItem& item, int count);
  Ref<KitPiece> Add(const RoomCustomizationObject& entry);
  void Clear();
  void ScrollToTop();

  /// The same looks for a box that stands alone.
  static void Show(KitPiece& box, const InventoryItem& item, int count);
  static void Show(KitPiece& box, const RoomCustomizationObject& entry);

 private:
  Ref<KitPiece> NewBox(const std::string& name);

  Template box;
  Ref<Object> holder;
  Ref<Object> emptyNote;  // shows while there are no boxes
  FIELDS(box, holder, emptyNote)
};
