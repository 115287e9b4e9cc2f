#pragma once
#include "presentation/motion/WorldSpaceBillboard.h"

class GardenPlot;

/// The knob that floats over an empty plot.
class GardenPlotIndicator : public WorldSpaceBillboard {
 public:
  void SetGardenPlotRef(Ref<GardenPlot> plot);
  void OnClick();
  CALLS(OnClick)

 private:
  Ref<GardenPlot> plotRef;
};
