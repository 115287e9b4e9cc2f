/*
 * Keeps the chosen food, its feeder and the label in step: Created and Load both go through
 * SetCurrentDispensedFood.
 */
#include "gut_garden/feeders/FoodDispensor.h"

#include "engine/canvas/Image.h"
#include "engine/scene/Scene.h"
#include "gut_garden/feeders/AutoFeeder.h"
#include "gut_garden/screens/FoodDispensorGUIController.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(FoodDispensor)

void FoodDispensor::SetCurrentDispensedFood(const InventoryItem* newFood) {
  // Null is turned away before anything is written, so the three cannot part ways.
  if (!newFood) return;
  currentFood = newFood;
  feederRef->UpdateItem(newFood);
  currentFoodSprite->texture = Texture::Load(newFood->icon);
}

void FoodDispensor::OnClickInternal() {
  object->world.Make(guiBlueprint)->Get<FoodDispensorGUIController>()->SetDispensorRef(*this);
}

void FoodDispensor::Save(SaveablePlacedObject& record) const {
  // Load reads the front of this list, so the path has to be its first string.
  record.stringList.push_back(Global<InventoryManager>()->GetPathForItem(currentFood));
}

void FoodDispensor::Load(const SaveablePlacedObject& record) {
  if (!record.stringList.empty())
    SetCurrentDispensedFood(Global<InventoryManager>()->GetItemForPath(record.stringList.front()));
}
