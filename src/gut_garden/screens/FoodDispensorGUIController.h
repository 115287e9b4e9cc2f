#pragma once
#include "engine/scene/Template.h"

class DispenserFloraDisplay;
class FoodDispensor;
class KitPiece;
class TextLabel;
class ThingBoxes;
struct InventoryItem;

/// The menu of a food dispenser: the foods that it offers, and what is known of the chosen one.
class FoodDispensorGUIController : public Component {
 public:
  void SetDispensorRef(FoodDispensor& newRef);

 private:
  void CreateBoxes();
  void OnBoxSelected(size_t index);
  void UpdateFloraDisplay(const InventoryItem& food);

  Ref<ThingBoxes> boxesRef;
  Ref<TextLabel> nameText, descriptionText;
  Ref<KitPiece> stage;
  std::vector<Ref<DispenserFloraDisplay>> floraInfo;
  std::string foodSelectSound = "dispenser_menu_food_select", mysteryString = "????";
  FIELDS(boxesRef, nameText, descriptionText, stage, floraInfo, foodSelectSound, mysteryString)

  Ref<FoodDispensor> dispensorRef;
  std::vector<Ref<KitPiece>> activeBoxes;  // in the order of the dispenser's foods
};
