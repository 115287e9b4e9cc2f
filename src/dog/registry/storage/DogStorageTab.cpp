/*
 * On creation, sets the chip's icon from its label, with a cross for none, which IconForLabel
 * leaves empty.
 */
#include "dog/registry/storage/DogStorageTab.h"

#include "dog/registry/storage/StorageEntry.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogStorageTab)

void DogStorageTab::Created() {
  object->Get<KitPiece>()->SetIcon(tabType == DogLabelType::NONE ? "Signs/Cross" : IconForLabel(tabType));
}
