#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Object.h"

/// Tells the dog's third skin, which shows the folds between both halves of the trunk, how these stand to each other.
/// It sits on the dog's root.
class SkinFoldHelper : public Component {
 public:
  /// The ends of the trunk.
  Vector3 GetFrontCenter() const;
  Vector3 GetBackCenter() const;

  void Created() override;
  void EachFrame() override;

 private:
  Ref<Object> frontTransform, backTransform;
  std::shared_ptr<Material> skinMat;
};
