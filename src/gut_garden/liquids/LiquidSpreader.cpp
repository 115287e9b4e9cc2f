/*
 * Gives one puddle shape the look and physics material of a liquid, wets what enters its trigger,
 * and splashes if that came in fast. The liquid is looked up by type at creation or handed over
 * later through SetLiquidInfo; wetting and splash colour then read the stored copy.
 */
#include "gut_garden/liquids/LiquidSpreader.h"

#include "core/util/Tags.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/Liquid.h"
#include "gut_garden/liquids/LiquidController.h"

COMPONENT(LiquidSpreader)

void LiquidSpreader::Created() {
  const auto table = GlobalIfAny<LiquidController>();
  if (const LiquidInfo* liquid = table ? table->GetLiquidForType(liquidType) : nullptr) SetLiquidInfo(*liquid);
}

void LiquidSpreader::SetLiquidInfo(const LiquidInfo& newInfo) {
  liquidInfo = newInfo;
  liquidType = newInfo.liquidType;
  for (const Ref<Collider>& collider : object->GetAllBelow<Collider>()) collider->material = newInfo.liquidMaterial;

  MeshRenderer& skin = *object->GetBelow<MeshRenderer>(Include::All);
  skin.materials = {newInfo.puddleMat};
  skin.Own().color = newInfo.puddleColor;
  skin.Own().emission = newInfo.emissionColor;
}

void LiquidSpreader::TriggerEntered(Collider& other) {
  Object& root = other.object->Root();
  if (!std::ranges::count(Tags::GetLiquidSpreadableObjects(), root.tag)) return;
  Liquid::Of(root).ApplyLiquid(liquidInfo, false);

  const Ref<Body> body = other.OwnBody();
  // The liquid has been applied by now, so slow things and things without a body still get wet.
  // Only the splash needs a body with a speed of at least minParticleVel.
  if (!spawnSplashParticles || !body || body->Velocity().Length() < minParticleVel) return;
  const Vector3 place = other.object->Position();
  RequestSplashParticles({place.x, object->Position().y, place.z});
}

void LiquidSpreader::RequestSplashParticles(Vector3 particlesPos) {
  const double now = object->world.clock.now;
  // All that enters shares one gap: with 0.1 seconds, a splash at 2.0 holds back others until
  // about 2.1.
  if (now < nextSplashTime) return;
  nextSplashTime = now + particleGap;
  Splash(Global<LiquidController>()->splashParticles, particlesPos);
}

void LiquidSpreader::Splash(const Template& particles, Vector3 place) {
  Make(particles, place)->GetBelow<Particles>()->colors = {GetLiquidColor()};
  object->world.Get<Sound>().PlayAt(puddleImpactSound, place);
}
