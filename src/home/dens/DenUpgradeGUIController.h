#pragma once
#include "engine/scene/Template.h"
#include "home/dens/DenUpgradeType.h"

class DogDen;
class DogStage;
class KitPiece;
class TextLabel;
class ThingBoxes;
struct InventoryItem;

/// The window in which the player gives a den one of the looks that he has found, or takes its look away.
class DenUpgradeGUIController : public Component {
 public:
  void SetDogDenRef(Ref<DogDen> newRef);

  /// Refused for the look that the den has already.
  void OnUpgradeButtonPressed();
  /// Asks first: the item does not come back.
  void OnRemoveUpgradeButtonPressed();
  void OnTrashUpgradeButtonPressed();
  void CloseGUI();
  CALLS(OnUpgradeButtonPressed, OnRemoveUpgradeButtonPressed, OnTrashUpgradeButtonPressed)

 private:
  void RefreshBoxes();
  void SelectBox(Ref<KitPiece> newBox, const InventoryItem* item);
  void ShowOnStage(DenUpgradeType look);

  Ref<ThingBoxes> boxes;
  Ref<DogStage> stage;
  Ref<KitPiece> upgradeButtonRef, removeUpgradeButtonRef, trashUpgradeButton;
  Ref<TextLabel> upgradeNameText, descriptionText;
  Template removeUpgradePopup;
  FIELDS(removeUpgradePopup, boxes, stage, upgradeButtonRef, removeUpgradeButtonRef, trashUpgradeButton,
         upgradeNameText, descriptionText)

  Ref<DogDen> denRef;
  Ref<KitPiece> currentlySelectedBox;
  const InventoryItem* selectedItem = nullptr;
};
