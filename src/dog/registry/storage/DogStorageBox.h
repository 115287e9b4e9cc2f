#pragma once
#include "dog/registry/storage/StorageEntry.h"
#include "engine/scene/Component.h"

class KitPiece;

/// Shows a label's picture on a piece, which is hidden for none.
void ShowMark(KitPiece& mark, DogLabelType type);

/// Makes a Box or a Portrait of the kit show a dog or a core: portrait, name, label, and what kind of thing it is.
class DogStorageBox : public Component {
 public:
  void Show(const StorageEntry& entry);
  const StorageEntry& Entry() const { return shown; }

 private:
  Ref<KitPiece> labelMark, kindMark;
  FIELDS(labelMark, kindMark)

  StorageEntry shown;
};
