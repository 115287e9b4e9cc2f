#pragma once
#include "engine/scene/Component.h"

// Stand-in: a puddle on the floor.
class LiquidPuddle : public Component {
 public:
  /// In each frame in which the player holds the pointer down on it.
  void OnCleanup() {}
};
