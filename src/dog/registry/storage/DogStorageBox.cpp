#include "dog/registry/storage/DogStorageBox.h"

#include "dog/registry/portraits/DogPortrait.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogStorageBox)

void ShowMark(KitPiece& mark, DogLabelType type) {
  const std::string path = IconForLabel(type);
  mark.object->Activate(!path.empty());
  if (!mark.icon || mark.icon->Path() != path) mark.SetIcon(path);
}

void DogStorageBox::Show(const StorageEntry& entry) {
  KitPiece& piece = *object->Get<KitPiece>();
  const bool isNew = std::exchange(shown, entry) != entry || piece.text != entry.Name();
  const SaveableDog* dog = entry.Dog();
  const SaveableDogCore* core = entry.Core();
  if (dog) piece.icon = Global<DogRegistration>()->GetDefaultThumbnailForDogID(dog->dogID, false);
  else if (isNew || !piece.icon) piece.icon = core ? LoadPortrait(core->thumbSet) : nullptr;
  if (isNew) piece.color = KitPiece::TintFor(dog ? dog->dogID : entry.Name().size());
  piece.text = entry.Name();

  ShowMark(*labelMark, entry.Label());
  ShowMark(*kindMark, entry.Kind());
}
