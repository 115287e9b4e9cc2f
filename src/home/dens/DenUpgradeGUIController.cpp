#include "home/dens/DenUpgradeGUIController.h"

#include "dog/registry/portraits/DogStage.h"
#include "engine/canvas/Pointer.h"
#include "engine/scene/IfHere.h"
#include "engine/scene/World.h"
#include "home/dens/DenUpgrade.h"
#include "home/dens/DogDen.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DenUpgradeGUIController)

void DenUpgradeGUIController::SetDogDenRef(Ref<DogDen> newRef) {
  denRef = newRef;
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  removeUpgradeButtonRef->object->Activate(denRef->GetCurrentDenUpgrade() != DenUpgradeType::NONE);
  RefreshBoxes();
}

void DenUpgradeGUIController::CloseGUI() {
  object->Get<ModalScreen>()->Close();
}

void DenUpgradeGUIController::RefreshBoxes() {
  boxes->Clear();
  SelectBox(nullptr, nullptr);
  for (const auto& held : Global<InventoryManager>()->playerInventory.GetHeldItemsOfType(ItemType::DEN_UPGRADE)) {
    const InventoryItem* item = held.first;
    const Ref<KitPiece> box = boxes->Add(*item, held.second);
    box->OnClick([=, this] { SelectBox(box, item); });
    if (!selectedItem) SelectBox(box, item);
  }
}

void DenUpgradeGUIController::SelectBox(Ref<KitPiece> newBox, const InventoryItem* item) {
  if (currentlySelectedBox) currentlySelectedBox->isSelected = false;
  currentlySelectedBox = newBox;
  selectedItem = item;
  if (newBox) newBox->isSelected = true;
  const DenUpgradeType worn = denRef ? denRef->GetCurrentDenUpgrade() : DenUpgradeType::NONE;
  const DenUpgradeType look = item ? DenUpgrade::LookOf(*item, object->world) : worn;
  ShowOnStage(look);
  upgradeNameText->text = item ? item->GetName() : "";
  descriptionText->text = item ? item->GetDescription() : "";
  upgradeButtonRef->object->Activate(item);
  upgradeButtonRef->isUsable = item && denRef && look != worn;
  trashUpgradeButton->object->Activate(item && !TutorialController::IsTutorialActive());
}

void DenUpgradeGUIController::ShowOnStage(DenUpgradeType look) {
  const Ref<Object> part = denRef ? denRef->GetObjectForUpgradeType(look) : nullptr;
  if (!part) return stage->Clear();
  const Ref<Object> copy = part->Clone();
  copy->AttachTo(nullptr);
  copy->Activate();
  stage->Adopt(copy);
}

void DenUpgradeGUIController::OnUpgradeButtonPressed() {
  if (!selectedItem) {
    Log::Error("Attempting to upgrade a den without a selected box.");
  } else if (denRef) {
    const DenUpgradeType look = DenUpgrade::LookOf(*selectedItem, object->world);
    if (look == denRef->GetCurrentDenUpgrade()) return;
    Global<InventoryManager>()->TossItem(selectedItem);
    denRef->ApplyDenUpgrade(look, false);
    GoalsController::ReportGoalEvent(GoalCondition::DEN_UPGRADE, 1);
  }
  CloseGUI();
}

void DenUpgradeGUIController::OnRemoveUpgradeButtonPressed() {
  const Callback confirmed = IfHere(this, [this] {
    if (denRef) denRef->ApplyDenUpgrade(DenUpgradeType::NONE, false);
    CloseGUI();
  });
  object->world.Make(removeUpgradePopup)
      ->Get<GenericChoicePopup>()
      ->SetPopupInfo(
          TextOfTerm("GUI/GUI_DEN_UNDRESS"), TextOfTerm("GUI/GUI_DEN_UNDRESS_BODY"), confirmed, [] {}, true);
}

void DenUpgradeGUIController::OnTrashUpgradeButtonPressed() {
  const InventoryItem* thrown = selectedItem;
  if (!thrown) return;
  Global<InventoryManager>()->TossItem(thrown);
  RefreshBoxes();
  if (selectedItem != thrown) object->world.Get<Pointer>().EndDoubleClick();
}
