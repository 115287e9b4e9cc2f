#pragma once
#include "engine/scene/Object.h"

enum class LiquidType { GREASE, SWEAT, COMBINED, BARF, COCOON_GOOP, BROKEN_EGG, CORE_GOOP };

// Stand-in: nothing gets wet yet.
class Liquid {
 public:
  /// Makes a puddle straight below a point.
  static void Spill(World&, LiquidType, Vector3 /*above*/, bool /*smallPuddle*/) {}
  /// Covers an object at once.
  static void Coat(Object&, LiquidType) {}
};
