/*
 * Pours one liquid into a copy of another, mixing colours and friction; what is not mixed, such as
 * puddleMat, stays that of `a`.
 */
#include "gut_garden/liquids/LiquidMixer.h"

#include "engine/base/Log.h"

LiquidInfo LiquidMixer::CombineLiquids(LiquidInfo a, const LiquidInfo& b, float combineRate) {
  a.liquidColor = CombineColors(a.liquidColor, b.liquidColor, combineRate, 0.5f);
  a.puddleColor = CombineColors(a.puddleColor, b.puddleColor, combineRate);
  a.emissionColor = CombineColors(a.emissionColor, b.emissionColor, combineRate);
  a.liquidMaterial = CombinePhysicsMaterials(a.liquidMaterial, b.liquidMaterial, combineRate);
  // Once a mixture is COMBINED it stays so, whatever is added.
  if (a.liquidType != b.liquidType) a.liquidType = LiquidType::COMBINED;
  // Named after the materials are combined, since the result carries the name from `a`.
  if (a.liquidType == LiquidType::COMBINED) a.liquidMaterial.name = "CombinedLiquid";
  return a;
}

SurfaceMaterial LiquidMixer::CombinePhysicsMaterials(SurfaceMaterial a, const SurfaceMaterial& b, float combineRate) {
  const auto IsEither = [&](Combine mode) { return a.frictionCombine == mode || b.frictionCombine == mode; };
  const auto Take = [&](Combine mode, auto combined) {
    a.staticFriction = combined(a.staticFriction, b.staticFriction);
    a.dynamicFriction = combined(a.dynamicFriction, b.dynamicFriction);
    a.frictionCombine = mode;
  };
  const bool areBothAverage = a.frictionCombine == Combine::Average && b.frictionCombine == Combine::Average;
  // The average is weighted: 0.4 with 0.2 at a rate of 0.25 gives 0.45 / 1.25 = 0.36. The other
  // two cases ignore the rate. They must stay one else-if chain, because Take overwrites the mode
  // of `a` but not that of `b`: after Minimum met Maximum, `b` would still match a later case.
  if (areBothAverage || (IsEither(Combine::Minimum) && IsEither(Combine::Maximum)))
    Take(Combine::Average, [&](float own, float other) { return (own + other * combineRate) / (1 + combineRate); });
  else if (IsEither(Combine::Minimum))
    Take(Combine::Minimum, [](float own, float other) { return std::min(own, other); });
  else if (IsEither(Combine::Maximum))
    Take(Combine::Maximum, [](float own, float other) { return std::max(own, other); });

  if (IsEither(Combine::Multiply))
    Log::Error("Multiply is not currently supported for liquid mixing. Either implement this or change your strategy.");
  return a;
}

Color LiquidMixer::CombineColors(Color a, Color b, float combineRate, std::optional<float> overrideAlpha) {
  Color mixed = Mix(a, b, combineRate);
  mixed.a = overrideAlpha.value_or(mixed.a);
  return mixed;
}
