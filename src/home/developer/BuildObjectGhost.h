#pragma once
#include <memory>

#include "engine/scene/Object.h"

class Material;
class MeshRenderer;

/// Makes a ghost of a room or pipe: it is all of one material, and the hand reaches through it.
class BuildObjectGhost : public Component {
 public:
  void SetGhostedStatus(bool isGhosted);

  /// Whatever it wears at the moment is put aside; what it wore at first comes back.
  void SetMaterialState(const std::shared_ptr<Material>& material);
  void RestoreMaterialState();

 private:
  std::vector<std::pair<Ref<MeshRenderer>, std::vector<std::shared_ptr<Material>>>> originalMaterials;
};
