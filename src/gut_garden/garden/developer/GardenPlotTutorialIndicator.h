#pragma once
#include "presentation/motion/WorldSpaceBillboard.h"

class GardenPlot;

/// Shows a beginner what to do with a plot: to plant it while it is empty, and to eat the first ripe crop.
class GardenPlotTutorialIndicator : public WorldSpaceBillboard {
 public:
  void Teach(Ref<GardenPlot> plot);

  void AwakeBehavior() override;
  void EachFrame() override;

 private:
  Ref<Object> tutorialArrowEat, tutorialArrowPlant;
  float defaultYOffset = 2;
  FIELDS_AND(WorldSpaceBillboard, tutorialArrowEat, tutorialArrowPlant, defaultYOffset)

  Ref<GardenPlot> plotRef;
};
