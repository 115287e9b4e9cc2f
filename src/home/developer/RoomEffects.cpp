/*
 * Applies an effect to what stands in a room, each frame or each physics step as two flags choose,
 * by going through all registered objects and passing on those whose box the room's box contains.
 * The gravity effect adds a setting that can be cycled and a modifier that is looked up from it.
 */
#include "home/developer/RoomEffects.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "home/rooms/RoomBase.h"

COMPONENT(RoomEffectAntiGrav)

void RoomEffectBase::EachFrame() {
  if (runEffectOnUpdate) FindObjectsAndApplyRoomEffect();
}

void RoomEffectBase::EachStep() {
  if (runEffectOnFixedUpdate) FindObjectsAndApplyRoomEffect();
}

void RoomEffectBase::FindObjectsAndApplyRoomEffect() {
  const Ref<BoundingBoxComponent> room = object->Get<RoomBase>()->GetBBC();
  for (const Ref<Object>& obj : ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL))
    if (const auto box = obj->Get<BoundingBoxComponent>(); box && box->CheckBoxContained(room)) ApplyRoomEffect(obj);
}

// --- gravity

static constexpr int gravSettingCount = int(RoomEffectAntiGrav::GravSetting::Random) + 1;

void RoomEffectAntiGrav::EachFrame() {
  RoomEffectBase::EachFrame();
  if (currentGravSetting == GravSetting::Random) currentRandomCycleTimer += FrameSeconds();
}

void RoomEffectAntiGrav::CycleGravity() {
  // Wraps around: Random is 7 of 8 settings, so the next is 8 % 8 = 0, Earth.
  currentGravSetting = GravSetting((int(currentGravSetting) + 1) % gravSettingCount);
}

// More than a getter: under Random this call makes the draw and resets the timer, which EachFrame
// only advances.
float RoomEffectAntiGrav::GetGravMod() {
  static constexpr float gravityValues[] = {0, -1.8f, -2.5f, -1, 0.42f, 4.58f, -6};
  if (currentGravSetting != GravSetting::Random) return gravityValues[int(currentGravSetting)];
  if (currentRandomCycleTimer >= randomCycleFlip) {
    currentRandomCycleTimer = 0;
    currentRandomSetting = GravSetting(object->world.random.Whole(0, gravSettingCount));
    // The table has no value for Random itself, so drawing it counts as None.
    if (currentRandomSetting == GravSetting::Random) currentRandomSetting = GravSetting::None;
  }
  return gravityValues[int(currentRandomSetting)];
}

std::string RoomEffectAntiGrav::GetGravModName() const {
  return std::string(NameOf(currentGravSetting));
}
