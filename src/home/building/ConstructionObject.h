#pragma once
#include <memory>

#include "engine/scene/Object.h"

class Material;
class MeshRenderer;

/// Lets the building tools tint a room or a pipe.
class ConstructionObject : public Component {
 public:
  /// Everything on it takes on the colour and the glow of that material, and keeps its print. None takes the tint off.
  void SetMaterials(const std::shared_ptr<Material>& tint);
  void RestoreMaterials();

 private:
  std::vector<std::pair<Ref<MeshRenderer>, std::vector<std::shared_ptr<Material>>>> defaultMaterials;
};
