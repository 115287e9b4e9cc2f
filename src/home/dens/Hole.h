#pragma once
#include "engine/scene/Component.h"

/// A hole in the ground, perhaps with something buried in it.
class Hole : public Component {
 public:
  /// It will be removed because the scene is left, so nothing may come out of it.
  void MarkForTravel() { isMarkedForTravel = true; }
  bool isMarkedForTravel = false;
};
