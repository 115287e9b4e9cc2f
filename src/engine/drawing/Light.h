#pragma once
#include "engine/base/Geometry.h"

/// The one light of the world: a large warm window, a cool sky above, and what the floor throws back.
struct Light {
  Vector3 towards{-0.38f, 0.76f, -0.53f};  // where it comes from
  Color key{1.32f, 1.17f, 0.98f, 1};       // these three are strengths, not what a screen shows
  Color sky{0.66f, 0.74f, 0.95f, 1};
  Color floor{0.85f, 0.44f, 0.25f, 1};

  /// What cameras show where there is nothing: at eye level and straight above.
  Color horizon{0.96f, 0.90f, 0.83f, 1}, zenith{0.62f, 0.80f, 0.90f, 1};
  FIELDS(towards, key, sky, floor, horizon, zenith)
};
