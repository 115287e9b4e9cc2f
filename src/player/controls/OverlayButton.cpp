/*
 * Relays the button's state to the PlayerControls found through MobileCtr's slot, if one exists.
 */
#include "player/controls/OverlayButton.h"

#include "engine/scene/Scene.h"
#include "player/controls/MobileCtr.h"

COMPONENT(OverlayButton)

void OverlayButton::Hold(bool isHeld) const {
  if (const auto controls = GlobalIfAny<PlayerControls>(MobileCtr::slot)) controls->Hold(control, isHeld);
}
