#pragma once
#include "player/hand/ClickableObject.h"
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

/// The sign of a plot. A click on it opens the planting window while something grows, too.
class GardenSign : public ClickableObject {
 private:
  void OnClickInternal() override;

  Ref<GardenPlot> plotRef;
  FIELDS_AND(ClickableObject, plotRef)
};
