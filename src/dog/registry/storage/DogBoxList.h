#pragma once
#include "dog/registry/storage/StorageEntry.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class DogStorageBox;
class KitPiece;
class ScrollArea;

/// A scrolling list of dogs or cores, in rows or in one level line. However long it is, only the boxes in view exist.
class DogBoxList : public Component {
 public:
  std::vector<StorageEntry> entries;
  std::optional<StorageEntry> selected;
  /// What else a screen has to say about a box: that it is locked, say. Asked each frame.
  std::function<void(const StorageEntry&, KitPiece&)> decorate;
  Signal<StorageEntry> clicked;

  void ScrollToStart();
  void AfterFrame() override;

 private:
  /// Of a box's middle, as seen from the content's upper left corner.
  Vector2 PlaceOf(int index) const;
  DogStorageBox& Box(size_t number);

  Ref<ScrollArea> scrollArea;
  Template boxBlueprint;
  Vector2 step{168, 184}, padding{12, 12};
  int columns = 6;  // 0: all in one line
  FIELDS(scrollArea, boxBlueprint, step, padding, columns)

  std::vector<Ref<DogStorageBox>> boxes;
};
