#include "home/rooms/WallBase.h"

#include "engine/drawing/meshes/MeshRenderer.h"

COMPONENT(WallBase)

bool WallBase::IsVisible() const {
  return std::ranges::any_of(renderers, [](const Ref<MeshRenderer>& part) { return part && part->IsSeen(); });
}

void WallBase::Dress(const Look& mat, bool tiling, bool shadowsEnabled) {
  for (const Ref<MeshRenderer>& part : wallRenderers) {
    part->materials = {mat};
    part->showsShadows = shadowsEnabled;
    part->tiling = tiling ? UVScale : Vector2{1, 1};
    part->offset = tiling ? UVOffset : Vector2{};
  }
}

void WallBase::ApplyCarpet(const Look& mat, bool tiling, CollisionType cType, bool shadowsEnabled) {
  Dress(mat, tiling, shadowsEnabled);
  collisionType = cType;
}

void WallBase::ApplyWallpaper(const Look& mainMat, const Look& trimMat, bool tiling, bool shadowsEnabled) {
  Dress(mainMat, tiling, shadowsEnabled);
  for (const Ref<MeshRenderer>& strip : wallTrimRenderers) {
    strip->materials = {trimMat};
    strip->showsShadows = shadowsEnabled;
    strip->object->Activate(trimMat != nullptr);
  }
}

// --- connectors

const WallStateStructure* WallBase::GetStructureForLabel(ConnectorLabel label) const {
  const auto found =
      std::ranges::find(wallStateStructures.rbegin(), wallStateStructures.rend(), label, &WallStateStructure::label);
  return found != wallStateStructures.rend() ? &*found : nullptr;
}

bool WallBase::CanExpand(ConnectorLabel label) const {
  const WallStateStructure* structure = GetStructureForLabel(label);
  return structure && structure->mappedObject && structure->mappedObject->IsActiveItself();
}

bool WallBase::CanAnyLabelExpand() const {
  return std::ranges::any_of(wallStateStructures, [&](const WallStateStructure& one) { return CanExpand(one.label); });
}

void WallBase::SetWallState(ConnectorLabel label, bool enabledVal) {
  if (const WallStateStructure* structure = GetStructureForLabel(label)) structure->mappedObject->Activate(enabledVal);
}

bool WallBase::HasAttachedFloorPipe() const {
  return canBecomeDoor && std::ranges::any_of(wallStateStructures, [&](const WallStateStructure& one) {
           return one.isFloor && !CanExpand(one.label);
         });
}
