#include "home/rooms/RoomBase.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/rooms/WallBase.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "progression/goals/GoalsController.h"

static bool IsOfSet(const RoomCustomizationObject* entry, ItemSet set) {
  return entry && entry->associatedItemSet == set;
}

void RoomBase::ApplyCarpet(const RoomCustomizationObject* newCarpet) {
  if (!newCarpet) return;
  currentCarpet = newCarpet;
  const auto Lay = [&](WallDirection on, const std::shared_ptr<Material>& material) {
    if (const Ref<WallBase> wall = GetWallForDirection(on))
      wall->ApplyCarpet(material, newCarpet->tiling, newCarpet->collisionType, newCarpet->shadowsEnabled);
  };
  Lay(WallDirection::DOWN, newCarpet->associatedMaterial);
  if (DoesCarpetCoverCeiling()) Lay(WallDirection::UP, newCarpet->associatedSecondaryMaterial);
  else ApplyCurrentWallpaperToCeiling();
  if (newCarpet->useTrimMatForPenFrame && newCarpet->associatedTrimMaterial)
    ApplyMatToPenFrame(newCarpet->associatedTrimMaterial);
  OnCarpetOrWallpaperApplied();
}

void RoomBase::ApplyWallpaper(const RoomCustomizationObject* newWallpaper) {
  using enum WallDirection;
  if (!newWallpaper) return;
  currentWallpaper = newWallpaper;
  for (const WallDirection direction : {BACK, LEFT, RIGHT, FRONT}) {
    const bool isSide = (direction == LEFT || direction == RIGHT) && newWallpaper->associatedSecondaryMaterial;
    if (const Ref<WallBase> wall = GetWallForDirection(direction))
      wall->ApplyWallpaper(isSide ? newWallpaper->associatedSecondaryMaterial : newWallpaper->associatedMaterial,
                           newWallpaper->associatedTrimMaterial, newWallpaper->tiling, newWallpaper->shadowsEnabled);
  }
  ApplyCurrentWallpaperToCeiling();
  OnCarpetOrWallpaperApplied();
}

bool RoomBase::DoesCarpetCoverCeiling() const {
  return currentCarpet && currentCarpet->associatedSecondaryMaterial && currentCarpet->useSecondaryMatForCeiling;
}

void RoomBase::ApplyCurrentWallpaperToCeiling() {
  const Ref<WallBase> ceiling = GetWallForDirection(WallDirection::UP);
  if (!ceiling || !currentWallpaper || DoesCarpetCoverCeiling()) return;
  const RoomCustomizationObject& paper = *currentWallpaper;
  if (paper.useMatForCeiling) {
    ceiling->ApplyWallpaper(paper.associatedMaterial, paper.associatedTrimMaterial, paper.tiling, paper.shadowsEnabled);
  } else if (paper.useColorForCeiling && ceilingMaterial) {
    const auto tinted = std::make_shared<Material>(*ceilingMaterial);
    tinted->color = paper.associatedColor;
    ceiling->ApplyWallpaper(tinted, paper.associatedTrimMaterial, false, paper.shadowsEnabled);
  }
}

void RoomBase::ApplyMatToPenFrame(const std::shared_ptr<Material>& mat) {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  if (!frameBackLeft || !scene || scene->currentGameMode != GameMode::BREEDING) return;
  for (const Ref<MeshRenderer>& piece : frameBackLeft->object->Parent()->GetAllBelow<MeshRenderer>(Include::All))
    piece->materials = {mat};
}

void RoomBase::OnCarpetOrWallpaperApplied() const {
  if (IsOfSet(currentCarpet, ItemSet::SPACE_LAB) && IsOfSet(currentWallpaper, ItemSet::SPACE_LAB))
    GoalsController::ReportGoalEvent(GoalCondition::SPACE_ROOM, 1);
}

float RoomBase::GetSpookiness() const {
  const int coverings = IsOfSet(currentCarpet, ItemSet::SPOOKY) + IsOfSet(currentWallpaper, ItemSet::SPOOKY);
  const auto objects = std::ranges::count_if(
      placedObjects, [](const Info& info) { return IsOfSet(info->customizationRef, ItemSet::SPOOKY); });
  return float(coverings) * spookinessFromWallCarpet +
         std::min(float(objects) * spookinessFromObject, maxObjectSpookiness);
}
