#pragma once
#include "engine/scene/Component.h"

/// Keeps an object's area within the part of the screen that no camera hole, round corner or system bar covers. The
/// object lies directly on a canvas that fills the window.
class SafeArea : public Component {
 public:
  void Created() override { Fit(); }
  void EachFrame() override { Fit(); }

 private:
  void Fit();
};
