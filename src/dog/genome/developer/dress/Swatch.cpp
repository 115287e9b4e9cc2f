#include "dog/genome/developer/dress/Swatch.h"

COMPONENT(Swatch)

void Swatch::AssignMaterial(std::shared_ptr<Material> material, bool tiling, bool carpet) {
  swatchRendererTiling->object->Activate(tiling);
  swatchRendererNontiling->object->Activate(!tiling);
  MeshRenderer& shown = *(tiling ? swatchRendererTiling : swatchRendererNontiling);
  shown.materials = {std::move(material)};
  shown.tiling = tiling || carpet ? Vector2{1, 1} : Vector2{0.5f, 0.5f};
  shown.offset = tiling ? Vector2{} : Vector2{carpet ? 0.5f : 0, 0.5f};
}
