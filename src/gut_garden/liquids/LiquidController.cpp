/*
 * Finds liquids by type and lays puddles of them on room floors, with colours copied from the
 * materials at creation so that mixing can alter them without touching a shared material.
 */
#include "gut_garden/liquids/LiquidController.h"

#include "core/space/RaycastUtil.h"
#include "gut_garden/liquids/LiquidSpreader.h"
#include "home/rooms/RoomBase.h"
#include "player/placement/ObjectPlacementManager.h"

COMPONENT(LiquidController)

void LiquidController::InitColors() {
  for (LiquidInfo& liquid : liquids) {
    if (!liquid.puddleMat) continue;
    liquid.puddleColor = liquid.puddleMat->color;
    liquid.emissionColor = liquid.puddleMat->emission;
  }
}

const LiquidInfo* LiquidController::GetLiquidForType(LiquidType liquidType) const {
  const auto found = std::ranges::find(liquids, liquidType, &LiquidInfo::liquidType);
  // Points into `liquids`, so it must not be kept across a change to the table.
  if (found != liquids.end()) return &*found;
  Log::Error("No liquid entry found for LiquidType: " + std::string(NameOf(liquidType)));
  return nullptr;
}

void LiquidController::SpreadLiquid(const LiquidInfo& liquid, Vector3 castPoint, float castDist,
                                    bool smallPuddle) const {
  const std::optional<Hit> floor = RaycastUtil::StageRaycast(object->world, castPoint, {0, -1, 0}, castDist);
  const Ref<RoomBase> room = floor ? floor->object->Root().Get<RoomBase>() : nullptr;
  // Ends quietly when nothing is within reach, or when what was hit belongs to no room.
  if (!room) return;
  const RoomCustomizationObject& entry = *(smallPuddle ? smallPuddleObject : puddleObject);
  // The cell is found from the puddle's corner, so half the footprint is taken off: a hit at x = 3
  // and a width of 2 give 2.
  const Vector3 corner = floor->point + Vector3{-entry.footprint.x / 2, liquidSpillJiggle, -entry.footprint.z / 2};
  const Cell cell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(corner, *room, GridKind::Puddles);
  if (!ObjectPlacementManager::CanPlacePuddle(*room, entry, cell)) return;
  if (const RoomBase::Info puddle = ObjectPlacementManager::PlacePuddle(*room, entry, cell))
    puddle->objectRef->GetBelow<LiquidSpreader>()->SetLiquidInfo(liquid);
}
