#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Template.h"
#include "gut_garden/liquids/LiquidInfo.h"
#include "player/inventory/RoomCustomizationObject.h"

/// The table of liquids, and the way of a liquid to the floor.
class LiquidController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::LIQUID_CONTROLLER;

  std::vector<LiquidInfo> liquids;
  const RoomCustomizationObject *puddleObject = nullptr, *smallPuddleObject = nullptr;
  Template splashParticles, dripParticles;
  float liquidSpillJiggle = 0.01f;  // metres above the floor
  FIELDS(liquids, puddleObject, smallPuddleObject, splashParticles, dripParticles, liquidSpillJiggle)

  /// None, with an error, when the table lacks it.
  const LiquidInfo* GetLiquidForType(LiquidType liquidType) const;

  /// Makes a puddle straight below a point, if a room's floor is that near and free there.
  void SpreadLiquid(const LiquidInfo& liquid, Vector3 castPoint, float castDist, bool smallPuddle) const;

  void Created() override { InitColors(); }

 private:
  void InitColors();
};
