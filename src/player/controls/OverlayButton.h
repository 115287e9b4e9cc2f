#pragma once
#include "player/controls/PlayerControls.h"

/// A button that stands in for a key: it counts from the moment that any finger comes down on it.
class OverlayButton : public Component {
 public:
  Control control = Control::Toss;
  FIELDS(control)

  void PointerPressed(const PointerEvent&) override { Hold(true); }
  void PointerReleased(const PointerEvent&) override { Hold(false); }
  void Disabled() override { Hold(false); }

 private:
  void Hold(bool isHeld) const;
};
