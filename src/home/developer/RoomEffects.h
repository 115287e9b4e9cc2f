#pragma once
#include "engine/scene/Object.h"

/// Sits on a room and does something to all that lies wholly inside of it.
class RoomEffectBase : public Component {
 public:
  bool runEffectOnUpdate = true, runEffectOnFixedUpdate = false;  // each frame, each physics step
  FIELDS(runEffectOnUpdate, runEffectOnFixedUpdate)

  void EachFrame() override;
  void EachStep() override;

 protected:
  virtual void ApplyRoomEffect(Ref<Object>) {}

 private:
  void FindObjectsAndApplyRoomEffect();
};

/// A choice among the gravities of some planets, for a gravity machine to show.
class RoomEffectAntiGrav : public RoomEffectBase {
 public:
  enum class GravSetting { Earth, Mars, Moon, None, Saturn, Jupiter, Flipped, Random };
  GravSetting currentGravSetting = GravSetting::None;
  float randomCycleFlip = 1;  // seconds for which a drawn setting lasts
  FIELDS_AND(RoomEffectBase, currentGravSetting, randomCycleFlip)

  void CycleGravity();
  float GetGravMod();
  std::string GetGravModName() const;
  CALLS(CycleGravity)

  void EachFrame() override;

 private:
  float currentRandomCycleTimer = 3;
  GravSetting currentRandomSetting = GravSetting::Earth;
};
