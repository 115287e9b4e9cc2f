#pragma once
#include "engine/base/Fields.h"

/// How two values of a pair that touches become one. When the two sides want different ways, the later one here wins.
enum class Combine { Average, Minimum, Multiply, Maximum };

/// What a collider's surface is like. Every collider has its own copy, which may be replaced at any time.
struct SurfaceMaterial {
  std::string name;             // for game code; physics does not look at it
  float staticFriction = 0.6f;  // while the surfaces do not slide on each other
  float dynamicFriction = 0.6f;
  float bounce = 0;  // 0: none; 1: loses no speed
  Combine frictionCombine = Combine::Average;
  Combine bounceCombine = Combine::Average;
  FIELDS(name, staticFriction, dynamicFriction, bounce, frictionCombine, bounceCombine)

  bool operator==(const SurfaceMaterial&) const = default;
};
