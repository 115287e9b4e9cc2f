/*
 * Lets the player choose which food a dispenser gives out. SetDispensorRef starts it and is meant
 * to be called once, as the boxes are appended: it makes a box for each possible food and selects
 * the current one. OnBoxSelected then passes the choice to the dispenser and fills the stage, the
 * texts and the species display.
 */
#include "gut_garden/screens/FoodDispensorGUIController.h"

#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/feeders/FoodDispensor.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/screens/DispenserFloraDisplay.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/Entrance.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/TextScaleInOnLoad.h"

COMPONENT(FoodDispensorGUIController)

void FoodDispensorGUIController::SetDispensorRef(FoodDispensor& newRef) {
  dispensorRef = &newRef;
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  CreateBoxes();
}

void FoodDispensorGUIController::CreateBoxes() {
  // If the dispenser's current food is not among the possible ones, this stays 0, and the first
  // food is selected and set in the dispenser.
  size_t current = 0;
  for (const InventoryItem* food : dispensorRef->GetAllPossibleDispensedFood()) {
    const size_t index = activeBoxes.size();
    if (food == dispensorRef->GetCurrentlyDispensedFood()) current = index;
    KitPiece& box = *activeBoxes.emplace_back(boxesRef->Add(*food, 1));
    box.color = KitPiece::TintFor(index);
    box.tip.clear();
    box.OnClick([this, index] { OnBoxSelected(index); });
    // A box for an unlocked food is finished here. The others lose their name and cannot be used,
    // but keep their place, so that indices still match.
    if (Global<InventoryManager>()->playerInventory.GetUnlockStatusForFood(food)) continue;
    box.term.clear();
    box.text = mysteryString;
    box.isLocked = true;
    box.isUsable = false;
  }
  OnBoxSelected(current);
}

void FoodDispensorGUIController::OnBoxSelected(size_t index) {
  // A dispenser with no possible food ends up here too, as CreateBoxes then asks for box 0 of
  // none.
  if (index >= activeBoxes.size()) return Log::Error("Supplied index is invalid.");
  // Choosing the selected box again does nothing, so neither the entrance nor the sound repeats.
  if (!dispensorRef || activeBoxes[index]->isSelected) return;
  for (const Ref<KitPiece>& box : activeBoxes) box->isSelected = box == activeBoxes[index];

  // The boxes were made in the order of this list, so a box's index is also its food's. The list
  // must keep that order while the screen is open.
  const InventoryItem& food = *dispensorRef->GetAllPossibleDispensedFood()[index];
  dispensorRef->SetCurrentDispensedFood(&food);
  nameText->text = food.GetName();
  nameText->object->Get<TextScaleInOnLoad>()->RequestScaleIn();
  descriptionText->text = food.GetDescription();
  stage->SetIcon(food.icon);
  stage->object->GetBelow<Entrance>()->Replay();
  UpdateFloraDisplay(food);
  object->world.Get<Sound>().Play(foodSelectSound);
}

void FoodDispensorGUIController::UpdateFloraDisplay(const InventoryItem& food) {
  const FloraManager& discoveries = *Global<FloraManager>();
  const std::vector<const GutFloraResource*> carried = discoveries.GetFloraOfFood(food);
  // Species beyond the last display are logged but not shown. With three displays and two species,
  // the first two are filled and the third is switched off.
  if (carried.size() > floraInfo.size()) Log::Error("Hoisted by my own petard.");
  const std::string foodPath = Global<InventoryManager>()->GetPathForItem(&food);
  for (size_t i = 0; i < floraInfo.size(); ++i) {
    if (i >= carried.size()) floraInfo[i]->DeactivateDisplay();
    else floraInfo[i]->ActivateDisplay(*carried[i], discoveries.GetUnlockInfo(*carried[i]).IsDiscovered(foodPath));
  }
}
