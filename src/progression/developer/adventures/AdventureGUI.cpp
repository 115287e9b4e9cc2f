/*
 * Leads the player through an outing, with one of four pages shown at a time. A click on a
 * destination stores its type and fills the page of dogs; a click on a dog draws the results,
 * whose story and find the last two pages show. While results are set, an outing is still open,
 * and either CloseResults or the removal of the window starts the wait in AdventureManager.
 */
#include "dog/registry/roster/DogRegistration.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/motion/TextScaleInEffect.h"
#include "progression/developer/adventures/AdventureManager.h"

/// Four pages, one after the other: where to, which dog, its story, its find.
class AdventureGUI : public Component {
 public:
  void Begin() override {
    // A box's index among the children becomes its destination: the first is PET_STORE, the third
    // COUNTRY. Moving a box or an enum value changes where it leads.
    for (const Ref<Object>& place : destinationPanel->Children())
      place->Get<KitPiece>()->OnClick([this, type = AdventureDestinationType(place->Index())] {
        selectedDestination = type;
        ShowDogSelectionPanel();
      });
  }

  /// Closing the window over a story is no way around the wait.
  void Removed() override {
    // The manager may be gone before the window is, so it is asked for in the way that allows for
    // none.
    if (const auto adventures = GlobalIfAny<AdventureManager>(); adventures && results)
      adventures->OnAdventureFinished();
  }

 private:
  void Show(Ref<Object> page) {
    for (const Ref<Object>& each : {destinationPanel, dogSelectionPanel, flavorTextScreen, rewardsScreen})
      each->Activate(each == page);
  }

  void ShowDogSelectionPanel() {
    Show(dogSelectionPanel);
    for (const Ref<Object>& old : dogBoxes->Children()) old->Remove();
    DogRegistration& dogs = *Global<DogRegistration>();
    for (const Ref<Object>& dog : dogs.GetAllInWorldOwnedDogs()) {
      const SaveableDog* record = dogs.GetSaveableDogFromDog(dog);
      // A dog without a record has no name or ID to show, so it gets no box.
      if (!record) continue;
      KitPiece& box = *object->world.Make(boxBlueprint, {}, dogBoxes)->Get<KitPiece>();
      box.text = record->dogName;
      box.icon = dogs.GetDefaultThumbnailForDogID(record->dogID);
      box.color = KitPiece::TintFor(record->dogID);
      box.OnClick([this] { DepartOnAdventure(); });
    }
  }

  void CloseDogSelectionGUI() { Show(destinationPanel); }

  void DepartOnAdventure() {
    AdventureManager& adventures = *Global<AdventureManager>();
    // The knob opens this window during the wait too, so the check stands here, before anything is
    // drawn.
    if (!adventures.CanAdventure()) return CloseDogSelectionGUI();
    // Story and find are drawn once and kept, so the rewards page shows what belongs to this
    // story.
    results = adventures.GetAdventureResults(selectedDestination);
    Show(flavorTextScreen);
    flavorText->text = results->flavorText;
    TextScaleInEffect::ScaleInText(flavorText);
  }

  // Reads the results without a test, so it may only be called between DepartOnAdventure and
  // CloseResults.
  void ShowRewardsScreen() {
    Show(rewardsScreen);
    rewardsTitle->text = results->unlockedObjects.empty() ? "It came back with nothing." : "Look what it found!";
    TextScaleInEffect::ScaleInText(rewardsTitle);
    for (const Ref<Object>& old : rewardHolderParent->Children()) old->Remove();
    for (const Researchable* find : results->unlockedObjects) {
      KitPiece& box = *object->world.Make(rewardHolderBlueprint, {}, rewardHolderParent)->Get<KitPiece>();
      // A find that unlocks both a room object and an item shows only the room object.
      if (find->roomCustomizationObjectUnlock) ThingBoxes::Show(box, *find->roomCustomizationObjectUnlock);
      else if (find->inventoryItemUnlock) ThingBoxes::Show(box, *find->inventoryItemUnlock, 1);
    }
  }

  void CloseResults() {
    // With the results gone, Removed does not start the wait a second time when the window closes
    // later.
    results.reset();
    Global<AdventureManager>()->OnAdventureFinished();
    Show(destinationPanel);
  }

  Ref<Object> destinationPanel;  // its boxes stand in the order of the types
  Ref<Object> dogSelectionPanel, flavorTextScreen, rewardsScreen, dogBoxes, rewardHolderParent;
  Ref<TextLabel> flavorText, rewardsTitle;
  Template boxBlueprint, rewardHolderBlueprint;
  FIELDS(destinationPanel, dogSelectionPanel, flavorTextScreen, rewardsScreen, dogBoxes, rewardHolderParent, flavorText,
         rewardsTitle, boxBlueprint, rewardHolderBlueprint)
  CALLS(CloseDogSelectionGUI, ShowRewardsScreen, CloseResults)

  AdventureDestinationType selectedDestination{};
  std::optional<AdventureResults> results;
};

COMPONENT(AdventureGUI)
