#include "home/building/ConstructionObject.h"

#include "engine/drawing/meshes/MeshRenderer.h"

COMPONENT(ConstructionObject)

void ConstructionObject::SetMaterials(const std::shared_ptr<Material>& tint) {
  RestoreMaterials();
  if (!tint) return;
  for (const Ref<MeshRenderer>& renderer : object->GetAllBelow<MeshRenderer>(Include::All)) {
    defaultMaterials.emplace_back(renderer, renderer->materials);
    for (std::shared_ptr<Material>& material : renderer->materials) {
      if (!material) continue;
      material = std::make_shared<Material>(*material);
      material->color = material->color * tint->color;
      material->emission = tint->emission;
    }
  }
}

void ConstructionObject::RestoreMaterials() {
  for (const auto& [renderer, materials] : std::exchange(defaultMaterials, {}))
    if (renderer) renderer->materials = materials;
}
