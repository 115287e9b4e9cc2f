/*
 * Drives a feeder's screen, switching between the base window and the choice of food. SetFeederRef
 * has to come first: it pauses the feeder and shows the base window. Each change of amount or food
 * goes to the feeder, and the base window is then drawn again from what the feeder says.
 */
#include "gut_garden/screens/AutoFeederGUIController.h"

#include "engine/scene/Scene.h"
#include "gut_garden/feeders/AutoFeeder.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(AutoFeederGUIController)

void AutoFeederGUIController::Created() {
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
}

void AutoFeederGUIController::Removed() {
  // The feeder can be gone before its screen, so the reference is tested first.
  if (feederRef) feederRef->Unpause();
}

void AutoFeederGUIController::SetFeederRef(AutoFeeder& newRef) {
  feederRef = &newRef;
  feederRef->Pause();
  ShowBaseWindow();
}

void AutoFeederGUIController::ShowBaseWindow() {
  boxesRef->object->Deactivate();
  baseWindow->Activate();
  amountText->text = std::to_string(feederRef->GetAmount());
  // With no food chosen yet, the box is left as it is.
  if (const InventoryItem* food = feederRef->GetFoodType()) ThingBoxes::Show(*foodBox, *food, 1);
}

void AutoFeederGUIController::ChangeAmount(int by) {
  if (!feederRef) return;
  feederRef->UpdateAmount(by);
  ShowBaseWindow();
}

void AutoFeederGUIController::ShowObjectSelectionPopupWindow() {
  if (!feederRef) return;
  baseWindow->Deactivate();
  boxesRef->object->Activate();
  boxesRef->Clear();
  const InventoryManager& inventory = *Global<InventoryManager>();
  for (const InventoryItem* food : inventory.GetAllItemsOfType(ItemType::FOOD)) {
    KitPiece& box = *boxesRef->Add(*food, 1);
    box.isSelected = food == feederRef->GetFoodType();
    box.isUsable = inventory.playerInventory.GetUnlockStatusForFood(food);
    box.isLocked = !box.isUsable;
    box.OnClick([this, food] {
      // The click comes later than the making of the box, and the feeder may have vanished in
      // between.
      if (!feederRef) return;
      feederRef->UpdateItem(food);
      ShowBaseWindow();
    });
  }
}
