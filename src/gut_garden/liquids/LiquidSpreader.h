#pragma once
#include "engine/scene/Template.h"
#include "gut_garden/liquids/LiquidInfo.h"

/// One shape of a puddle, with its mesh and its trigger. It wets what comes into it, and splashes when that is fast.
class LiquidSpreader : public Component {
 public:
  /// It takes that liquid's look, too.
  void SetLiquidInfo(const LiquidInfo& newInfo);
  LiquidType GetLiquidType() const { return liquidInfo.liquidType; }
  Color GetLiquidColor() const { return liquidInfo.liquidColor; }

  /// Drops in its colour, with the sound of a splash.
  void Splash(const Template& particles, Vector3 place);

  void Created() override;
  void TriggerEntered(Collider& other) override;

 private:
  void RequestSplashParticles(Vector3 particlesPos);

  LiquidType liquidType = LiquidType::SWEAT;  // until it is given another one
  bool spawnSplashParticles = true;
  float minParticleVel = 5;  // metres a second
  float particleGap = 0.1f;  // seconds between splashes
  std::string puddleImpactSound = "impact_puddle";
  FIELDS(liquidType, spawnSplashParticles, minParticleVel, particleGap, puddleImpactSound)

  LiquidInfo liquidInfo;
  double nextSplashTime = 0;
};
