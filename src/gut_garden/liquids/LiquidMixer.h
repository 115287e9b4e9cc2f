#pragma once
#include "gut_garden/liquids/LiquidInfo.h"

/// What comes of pouring `b` into `a`. `combineRate` is the amount of `b` for each unit of `a`.
struct LiquidMixer {
  static LiquidInfo CombineLiquids(LiquidInfo a, const LiquidInfo& b, float combineRate);
  /// A slippery or a sticky one has its way; against each other they even out. Bounce is never mixed.
  static SurfaceMaterial CombinePhysicsMaterials(SurfaceMaterial a, const SurfaceMaterial& b, float combineRate);
  static Color CombineColors(Color a, Color b, float combineRate, std::optional<float> overrideAlpha = {});
};
