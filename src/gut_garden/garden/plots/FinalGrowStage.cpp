#include "gut_garden/garden/plots/FinalGrowStage.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/plots/GardenPlot.h"

COMPONENT(FinalGrowStage)

void FinalGrowStage::OnClickInternal() {
  if (plotRef) plotRef->ShowPlantGUI();
}
