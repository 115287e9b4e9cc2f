#pragma once
#include "engine/scene/Object.h"

struct InventoryItem;

/// The sign of a plot, with a picture of what was planted last.
class GardenSign : public Component {
 public:
  void DisplayNewPreview(const InventoryItem& item);

 private:
  Ref<Object> displayTransform;
  FIELDS(displayTransform)

  Ref<Object> currentDisplayObject;
};
