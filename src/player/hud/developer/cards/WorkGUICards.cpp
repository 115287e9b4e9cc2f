#include "player/hud/developer/cards/WorkGUICards.h"

#include "engine/scene/Scene.h"

COMPONENT(WorkGUICards)

void WorkGUICards::ShowOnly(Ref<Object> card) {
  for (const Ref<Object>& one : {workStartGUI, workNearlyOverGUI, workOverGUI})
    if (one) one->Deactivate();
  if (card) card->Activate();
}
