#pragma once
#include "engine/scene/Component.h"

/// How a piece of the kit arrives each time it is switched on: windows pop, drawers slide in, stamps thump down.
/// Unlike a tween it leaves the object where it is in the tree, so screens find their parts from the first moment on.
class Entrance : public Component {
 public:
  float fromScale = 0.85f;
  Vector2 fromOffset;
  float seconds = 0.3f;  // of real time
  FIELDS(fromScale, fromOffset, seconds)

  /// Arrives once more, after that many seconds.
  void Replay(float delay = 0);

  void Enabled() override { Replay(); }
  void EachFrame() override;
  void Disabled() override { Show(1); }

 private:
  void Show(float share);

  float passed = 0;
  Vector2 offset;
};
