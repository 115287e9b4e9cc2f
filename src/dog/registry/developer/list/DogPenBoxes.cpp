/*
 * Shows one box per owned dog and keeps one of them selected. Whatever changes the list sets
 * isStale, and the next EachFrame rebuilds all boxes once, however many changes came together. The
 * buttons and the description are set from the selected dog's record in every frame, so they need
 * no rebuild.
 */
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/storage/DogCodeCard.h"
#include "dog/registry/storage/DogStorage.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

/// A compact list of all the player's dogs, those at home first. It stores them, brings them out, and trades their
/// codes.
class DogPenBoxes : public Component {
 public:
  void Begin() override {
    Global<DogRegistration>()->dogsChanged.Listen(this, [this] { isStale = true; });
  }

  void EachFrame() override {
    if (std::exchange(isStale, false)) FillBoxes();
    const SaveableDog* dog = selected.Dog();
    storeButton->Activate(dog && dog->inWorld);
    bringOutButton->Activate(dog && !dog->inWorld);
    exportButton->Activate(dog);
    description->text = dog ? dog->dogName + (dog->brain ? "\n" + NameOf(dog->brain->dogAge) : "") : "";
  }

 private:
  void FillBoxes() {
    DogRegistration& dogs = *Global<DogRegistration>();
    std::vector<uint64_t> ids = dogs.roster.OwnedDogIDs();
    // Stable, so both groups keep the roster's order: 1 away, 2 home, 3 home becomes 2, 3, 1.
    std::ranges::stable_partition(ids, [&](uint64_t id) { return dogs.GetSaveableDogFromID(id)->inWorld; });
    // Compared with the boxes of the last fill, so this has to come before they are removed. Four
    // dogs over three boxes move the selection to the first in the list, as does a selection
    // without a dog.
    const bool hasGrown = ids.size() > holder->ChildCount();
    if (!ids.empty() && (hasGrown || !selected.Dog())) selected = {ids.front()};

    for (const Ref<Object>& old : holder->Children()) old->RemoveNow();
    for (const uint64_t id : ids) {
      const SaveableDog& dog = *dogs.GetSaveableDogFromID(id);
      KitPiece& box = *object->world.Make(boxBlueprint, {}, holder)->Get<KitPiece>();
      box.text = dog.dogName;
      box.icon = dogs.GetDefaultThumbnailForDogID(id);
      box.color = KitPiece::TintFor(id);
      box.isSelected = selected.dogID == id;
      box.object->FindBelow("InPen")->Activate(dog.inWorld);
      box.object->FindBelow("InCocoon")->Activate(dog.inCocoon);
      // The click just asks for a rebuild. Filling the boxes here would remove the one whose click
      // is still being handled.
      box.OnClick([this, id] {
        selected = {id};
        isStale = true;
      });
    }
  }

  DogCodeCard& OpenCard() {
    const Ref<Object> card = object->world.Make(codeCard);
    card->Get<ModalScreen>()->closeWanted.Listen(this, [card] { card->Remove(); });
    return *card->Get<DogCodeCard>();
  }

  // With |= a false result leaves a rebuild that is already waiting in place.
  void StoreSelectedDog() { isStale |= DogStorage::Store(selected); }
  void BringOutSelectedDog() { isStale |= DogStorage::BringOut(selected); }
  // Needs a selected dog, which is why EachFrame activates the export button only when there is
  // one.
  void ExportSelectedDog() { OpenCard().Export(*selected.Dog()); }
  void ImportDogButtonClicked() { OpenCard().Import(); }

  Template boxBlueprint, codeCard;
  Ref<Object> holder, storeButton, bringOutButton, exportButton;
  Ref<TextLabel> description;
  FIELDS(boxBlueprint, codeCard, holder, storeButton, bringOutButton, exportButton, description)
  CALLS(StoreSelectedDog, BringOutSelectedDog, ExportSelectedDog, ImportDogButtonClicked)

  StorageEntry selected;
  bool isStale = true;
};

COMPONENT(DogPenBoxes)
