#include "gut_garden/garden/developer/GardenPlotTutorialIndicator.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/plots/GardenPlot.h"

COMPONENT(GardenPlotTutorialIndicator)

void GardenPlotTutorialIndicator::AwakeBehavior() {
  worldspaceOffset.y = defaultYOffset;
  WorldSpaceBillboard::AwakeBehavior();
  tutorialArrowEat->Deactivate();
  tutorialArrowPlant->Deactivate();
}

void GardenPlotTutorialIndicator::Teach(Ref<GardenPlot> plot) {
  plotRef = plot;
  SetFollowTransform(plot->object);
  tutorialArrowPlant->Activate();
  plot->SetFoodPlantedCallback(IfHere(this, [this] { tutorialArrowPlant->Deactivate(); }));
  plot->SetFoodGrownCallback(IfHere(this, [this] { tutorialArrowEat->Activate(); }));
}

void GardenPlotTutorialIndicator::EachFrame() {
  if (!plotRef || (tutorialArrowEat->IsActive() && !plotRef->GetHangingCrop())) object->Remove();
}
