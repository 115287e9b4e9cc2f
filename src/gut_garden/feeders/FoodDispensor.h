#pragma once
#include "home/rooms/SavedWhenPlaced.h"
#include "player/hand/ClickableObject.h"

class AutoFeeder;
class Image;
struct InventoryItem;

/// A machine with a choice of foods, of which its feeder shoots out the chosen one. A click on it opens its menu.
class FoodDispensor : public ClickableObject, public SavedWhenPlaced {
 public:
  const InventoryItem* GetCurrentlyDispensedFood() const { return currentFood; }
  const std::vector<const InventoryItem*>& GetAllPossibleDispensedFood() const { return dispensedFood; }
  void SetCurrentDispensedFood(const InventoryItem* newFood);

  void Save(SaveablePlacedObject& record) const override;
  /// A food that no longer exists leaves the one that it has.
  void Load(const SaveablePlacedObject& record) override;

  void Created() override { SetCurrentDispensedFood(currentFood); }

 private:
  void OnClickInternal() override;

  Template guiBlueprint;
  const InventoryItem* currentFood = nullptr;
  Ref<AutoFeeder> feederRef;
  Ref<Image> currentFoodSprite;                     // the label on the machine
  std::vector<const InventoryItem*> dispensedFood;  // in the order of the menu
  FIELDS_AND(ClickableObject, guiBlueprint, currentFood, feederRef, currentFoodSprite, dispensedFood)
};
