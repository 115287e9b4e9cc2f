#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Template.h"

/// A sample of a wallpaper or a carpet.
class Swatch : public Component {
 public:
  void AssignMaterial(std::shared_ptr<Material> material, bool tiling, bool carpet);

  Ref<MeshRenderer> swatchRendererTiling, swatchRendererNontiling;
  FIELDS(swatchRendererTiling, swatchRendererNontiling)
};
