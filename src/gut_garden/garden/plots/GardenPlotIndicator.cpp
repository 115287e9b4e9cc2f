#include "gut_garden/garden/plots/GardenPlotIndicator.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/plots/GardenPlot.h"

COMPONENT(GardenPlotIndicator)

void GardenPlotIndicator::SetGardenPlotRef(Ref<GardenPlot> plot) {
  plotRef = plot;
  SetFollowTransform(plot->object);
}

void GardenPlotIndicator::OnClick() {
  if (plotRef) plotRef->ShowPlantGUI();
}
