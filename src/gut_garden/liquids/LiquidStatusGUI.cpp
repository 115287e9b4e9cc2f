/*
 * Hides the clock once the billboard's own waking is done.
 */
#include "gut_garden/liquids/LiquidStatusGUI.h"

#include "engine/scene/Template.h"

COMPONENT(LiquidStatusGUI)

void LiquidStatusGUI::AwakeBehavior() {
  WorldSpaceBillboard::AwakeBehavior();
  HideTimer();
}
