#pragma once
#include "engine/scene/Component.h"

/// The root of a screen that a knob of the HUD opens. The HUD makes it and locks the world behind it; the screen ends
/// by telling the HUD that it has closed, which removes it.
class HudScreen : public Component {
 public:
  virtual void OnGUIOpened() {}
  /// The tutorial points at its close knob.
  virtual void SetExitArrowStatus(bool /*isShown*/) {}
};
