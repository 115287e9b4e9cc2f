#pragma once
#include "engine/scene/Object.h"
#include "gut_garden/liquids/LiquidInfo.h"

class Particles;

/// The coat of slime on a dog or a loose thing; it sits on the root from the first drop on. Drops add up and drain
/// away. Once there is enough, the object takes the liquid's friction, drips and leaves puddles for a while.
class Liquid : public Component {
 public:
  /// Makes a puddle straight below a point.
  static void Spill(LiquidType type, Vector3 above, bool smallPuddle);
  /// Covers an object at once.
  static void Coat(Object& root, LiquidType type);
  /// An object's coat; it gets one if it has none.
  static Liquid& Of(Object& root);

  /// One more drop, which counts once a frame however many parts of the object are in the puddle. With `force` the
  /// liquid takes the place of what was there, and is enough by itself.
  void ApplyLiquid(const LiquidInfo& liquid, bool force);
  void RemoveLiquid();

  bool IsCoated() const { return currentLiquidTimer > 0; }
  float Amount() const { return liquidTotal; }
  const std::optional<LiquidInfo>& Mixture() const { return liquidInfo; }

  float liquidTimer = 20;  // seconds from the last drop until it is clean
  float liquidNeeded = 70, liquidMax = 240;
  float liquidSpreadRate = 5;          // what a drop adds
  float liquidTotalDecreaseRate = 10;  // a second
  float liquidSpreadChance = 0.0005f;  // of a puddle, each frame
  FIELDS(liquidTimer, liquidNeeded, liquidMax, liquidSpreadRate, liquidTotalDecreaseRate, liquidSpreadChance,
         liquidTotal, currentLiquidTimer)

  void EachFrame() override;

 private:
  void MixIn(const LiquidInfo& liquid);
  void CoatColliders();
  void ClearLiquidMaterials();
  void Drip();
  void TickLiquids();
  void CheckSpreadLiquids();
  /// A dog's chest, or the first body of anything else.
  Ref<Object> GetDrippingPart() const;

  std::optional<LiquidInfo> liquidInfo;
  float liquidTotal = 0, currentLiquidTimer = 0;
  std::optional<uint64_t> lastFrameIncrease;
  Ref<Particles> particleRef;
  std::vector<std::pair<Ref<Collider>, SurfaceMaterial>> originalMaterials;
};
