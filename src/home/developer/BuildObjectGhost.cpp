/*
 * Switches the ghost flag and the materials of a built object, each on its own, so a caller who
 * wants the full effect has to set both.
 */
#include "home/developer/BuildObjectGhost.h"

#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/construction/BuildObjectInfo.h"
#include "player/hand/ClickableObject.h"

COMPONENT(BuildObjectGhost)

void BuildObjectGhost::SetGhostedStatus(bool isGhosted) {
  object->Get<BuildObjectInfo>()->ghosted = isGhosted;
  if (const auto machine = object->Root().Get<ClickableObject>()) machine->SetGhostedStatus(isGhosted);
}

void BuildObjectGhost::SetMaterialState(const std::shared_ptr<Material>& material) {
  // Without this, a second call would store the ghost material as the original.
  RestoreMaterialState();
  for (const Ref<MeshRenderer>& renderer : object->GetAllBelow<MeshRenderer>(Include::All))
    originalMaterials.emplace_back(renderer, std::exchange(renderer->materials, {material}));
}

void BuildObjectGhost::RestoreMaterialState() {
  // Renderers that are gone by now are skipped.
  for (const auto& [renderer, materials] : std::exchange(originalMaterials, {}))
    if (renderer) renderer->materials = materials;
}
