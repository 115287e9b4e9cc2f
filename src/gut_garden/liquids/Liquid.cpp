/*
 * Tracks how much liquid clings to an object and what it is mixed from. ApplyLiquid adds drops;
 * when the total reaches liquidNeeded the timer is set, and while it runs the colliders have the
 * mixture's material and the object drips. EachFrame drains the total and counts the timer down,
 * and at its end RemoveLiquid gives the colliders their own materials back.
 */
#include "gut_garden/liquids/Liquid.h"

#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/DogLooks.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "gut_garden/liquids/LiquidController.h"
#include "gut_garden/liquids/LiquidMixer.h"

COMPONENT(Liquid)

static const LiquidInfo* LiquidOfType(LiquidType type) {
  // Without a controller this gives null, and Spill and Coat quietly do nothing.
  const auto table = GlobalIfAny<LiquidController>();
  return table ? table->GetLiquidForType(type) : nullptr;
}

void Liquid::Spill(LiquidType type, Vector3 above, bool smallPuddle) {
  const float reach = type == LiquidType::BARF ? 10 : 100;  // goop gets down from wherever a cocoon hangs
  if (const LiquidInfo* liquid = LiquidOfType(type))
    Global<LiquidController>()->SpreadLiquid(*liquid, above, reach, smallPuddle);
}

void Liquid::Coat(Object& root, LiquidType type) {
  if (const LiquidInfo* liquid = LiquidOfType(type)) Of(root).ApplyLiquid(*liquid, true);
}

Liquid& Liquid::Of(Object& root) {
  return *root.GetOrAdd<Liquid>();
}

void Liquid::ApplyLiquid(const LiquidInfo& liquid, bool force) {
  const uint64_t frame = object->world.clock.frameNumber;
  if (liquidTotal >= liquidMax) {
    MixIn(liquid);
  } else if (lastFrameIncrease == frame) {
    return;
  } else {
    lastFrameIncrease = frame;
    if (force) liquidInfo.reset();
    // Raised before MixIn, which divides by it. Leaving out what drains, it takes 14 drops of 5 to
    // reach 70; a forced one gets there at once and so sets the timer below.
    liquidTotal = force ? liquidNeeded : liquidTotal + liquidSpreadRate;
    MixIn(liquid);
    if (liquidTotal >= liquidNeeded) currentLiquidTimer = liquidTimer;
  }
  if (!IsCoated()) return;
  CoatColliders();
  Drip();
}

void Liquid::MixIn(const LiquidInfo& liquid) {
  // The fuller the coat, the less a drop changes it: at a total of 100 the rate is 0.01.
  liquidInfo = liquidInfo ? LiquidMixer::CombineLiquids(*liquidInfo, liquid, 1 / liquidTotal) : liquid;
}

void Liquid::CoatColliders() {
  // Restored first, or the material of the last coat would be stored as the collider's own.
  ClearLiquidMaterials();
  for (const Ref<Collider>& collider : object->GetAllBelow<Collider>(Include::All))
    originalMaterials.emplace_back(collider, std::exchange(collider->material, liquidInfo->liquidMaterial));
}

void Liquid::ClearLiquidMaterials() {
  for (const auto& [collider, material] : originalMaterials)
    if (collider) collider->material = material;
  originalMaterials.clear();
}

Ref<Object> Liquid::GetDrippingPart() const {
  if (const auto legs = object->Get<LegController>()) return legs->bodyFront;
  const Ref<Body> body = object->GetBelow<Body>();
  return body ? body->object : nullptr;
}

void Liquid::Drip() {
  if (!particleRef) {
    const Ref<Object> part = GetDrippingPart();
    if (!part) return;
    particleRef = Make(Global<LiquidController>()->dripParticles, part->Position())->Get<Particles>();
    particleRef->object->AttachTo(part);
    const auto looks = object->Get<DogLooks>();
    particleRef->skin = looks ? looks->bodyRenderer : part->GetBelow<MeshRenderer>();
    if (particleRef->skin) particleRef->shape = Particles::Shape::Skin;
  }
  particleRef->colors = {liquidInfo->liquidColor};
  // Played only if it was not looping yet, so further drops change the colour without starting it
  // over.
  if (!std::exchange(particleRef->loops, true)) particleRef->Play();
}

void Liquid::RemoveLiquid() {
  ClearLiquidMaterials();
  liquidTotal = 0;
  currentLiquidTimer = 0;
  liquidInfo.reset();
  // The particles are kept, and Drip sets them looping again for the next coat.
  if (particleRef) particleRef->loops = false;
}

void Liquid::EachFrame() {
  TickLiquids();
  // Comes after the tick, so a coat that ended in this frame leaves no puddle.
  CheckSpreadLiquids();
}

void Liquid::TickLiquids() {
  liquidTotal = std::max(liquidTotal - liquidTotalDecreaseRate * FrameSeconds(), 0.f);
  if (!IsCoated()) return;
  currentLiquidTimer -= FrameSeconds();
  // Asked a second time because the timer may have just run out; this way the coat is removed
  // once, not every frame.
  if (!IsCoated()) RemoveLiquid();
}

void Liquid::CheckSpreadLiquids() {
  if (!IsCoated() || !object->world.random.Chance(liquidSpreadChance)) return;
  const float reach = 2;
  if (const Ref<Object> part = GetDrippingPart())
    Global<LiquidController>()->SpreadLiquid(*liquidInfo, part->Position(), reach, false);
}
