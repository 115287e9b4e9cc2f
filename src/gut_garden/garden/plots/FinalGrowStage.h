#pragma once
#include "player/hand/ClickableObject.h"

class GardenPlot;

/// What of a plot is clicked to plant something else while its crop grows: the sign, and the crop when it is nearly
/// ripe.
class FinalGrowStage : public ClickableObject {
 public:
  void SetPlotRef(Ref<GardenPlot> plot) { plotRef = plot; }

 private:
  void OnClickInternal() override;

  Ref<GardenPlot> plotRef;
  FIELDS_AND(ClickableObject, plotRef)
};
