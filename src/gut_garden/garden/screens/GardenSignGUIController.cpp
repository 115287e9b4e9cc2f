#include "gut_garden/garden/screens/GardenSignGUIController.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "gut_garden/garden/screens/PlantPicker.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(GardenSignGUIController)

const char* GardenSignGUIController::GetGrowTimeSignifier(int seconds) {
  if (seconds < 10) return "GUI/GUI_GARDEN_QUICK";
  if (seconds < 30) return "GUI/GUI_GARDEN_AVERAGE";
  return seconds < 60 ? "GUI/GUI_GARDEN_SLOW" : "GUI/GUI_GARDEN_VERYSLOW";
}

void GardenSignGUIController::SetPlotRef(Ref<GardenPlot> plot) {
  gardenPlotRef = plot;
  picker->Clear();
  for (const GrowableObject* crop : Global<InventoryManager>()->GetAllGrowables())
    if (crop->startUnlocked) picker->Add(*crop->finalObject, 1, [this, crop] { UpdateGrowable(*crop); });
  if (const GrowableObject* latest = plot->GetLatestGrowable()) picker->Choose(latest->finalObject);
}

void GardenSignGUIController::UpdateGrowable(const GrowableObject& crop) {
  currentGrowable = &crop;
  activeGrowableTime->term = GetGrowTimeSignifier(int(std::lrint(crop.growTime)));
}

void GardenSignGUIController::PlantGrowableAndCloseGUI() {
  if (gardenPlotRef) gardenPlotRef->PlantNewGrowable(currentGrowable, nullptr);
  picker->Close();
}
