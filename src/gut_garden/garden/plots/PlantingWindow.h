#pragma once
#include "engine/scene/Component.h"

class GardenPlot;

/// A screen in which the player chooses what a plot grows.
class PlantingWindow : public Component {
 public:
  /// Right after it is made.
  virtual void SetPlotRef(Ref<GardenPlot> plot) = 0;
};
