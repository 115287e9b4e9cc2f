#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"

/// Sits on a leg's holder and knows the leg's skin, which lies outside of the holder but follows its bones. A leg's
/// parts are as thick and as far apart as it takes to walk well; its skin is fitted so that it looks well, too.
class LegMeshLinker : public Component {
 public:
  Ref<Object> legBaseObject;
  FIELDS(legBaseObject)

  Ref<MeshRenderer> LegMesh() const { return legBaseObject ? legBaseObject->Get<MeshRenderer>() : nullptr; }

  /// Makes the skin that many times as thick as the parts. The sole stays on the ground.
  void BeefUpLeg(float factor);
  /// Lets the skin end inside the round trunk, however flat or narrow that is.
  void LeanIn(const Object& segment);
};
