#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class DogStage;
class Incubator;
class KitPiece;
class ModalScreen;

/// The incubator's window. It offers the default egg, which is never used up, and then the player's fertilized ones,
/// and shows the pup that is in the chosen one.
class IncubatorGUIController : public Component {
 public:
  void SetIncubationRef(Ref<Incubator> incubator);

  void Removed() override;

 private:
  struct IncubatorBox {
    Ref<KitPiece> piece;
    const SaveableDogEgg* egg;
  };

  void ChooseDefaultPup();
  void RefreshBoxes();
  void AddBox(const SaveableDogEgg& egg);
  void SelectBox(size_t index);
  bool IsDefaultSelected() const { return selectedEgg == &defaultEgg; }
  void OnIncubateButtonPressed();
  void OnTrashEggButtonPressed();
  void OnConfirmTrashEgg();

  SaveableDogEgg defaultEgg;
  std::string strayTraits;  // of a dog from outside the default egg's line
  Template eggsHolderBoxBlueprint, trashConfirmationPopup;
  Ref<Object> eggChoice, eggsListHolder, inProgressText;
  Ref<DogStage> stage;
  Ref<KitPiece> trashEggButton, incubateButtonRef;
  FIELDS(defaultEgg, strayTraits, eggsHolderBoxBlueprint, trashConfirmationPopup, eggChoice, eggsListHolder,
         inProgressText, stage, trashEggButton, incubateButtonRef)

  Ref<Incubator> incubatorRef;
  std::vector<IncubatorBox> allEggs;
  const SaveableDogEgg* selectedEgg = nullptr;
  Ref<Object> question;
};
