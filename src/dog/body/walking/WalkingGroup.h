#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Ref.h"

class Object;

/// Legs that a walk drives together, and when in its cycle they start.
struct WalkingGroup {
  std::vector<Ref<Object>> legs;
  std::vector<Ref<Object>> groundedRequirements;  // what has to stand before the group's cycle may run
  float offset = 0;                               // seconds
  Vector3 multiplier{1, 1, 1};                    // of the torques about x, y and z
  bool jiggleTorque = false;                      // the walk genome's jiggle factor counts too
};
