#pragma once
#include "gut_garden/garden/plots/PlantingWindow.h"

class KitPiece;
class PlantPicker;
struct GrowableObject;

/// The planting window of a garden plot.
class GardenSignGUIController : public PlantingWindow {
 public:
  void SetPlotRef(Ref<GardenPlot> plot) override;
  void PlantGrowableAndCloseGUI();
  CALLS(PlantGrowableAndCloseGUI)

  /// The term of the word for how long a crop takes.
  static const char* GetGrowTimeSignifier(int seconds);

 private:
  void UpdateGrowable(const GrowableObject& crop);

  Ref<PlantPicker> picker;
  Ref<KitPiece> activeGrowableTime;
  FIELDS(picker, activeGrowableTime)

  Ref<GardenPlot> gardenPlotRef;
  const GrowableObject* currentGrowable = nullptr;
};
