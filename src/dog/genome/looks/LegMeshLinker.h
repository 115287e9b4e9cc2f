#pragma once
#include "engine/drawing/MeshRenderer.h"

/// Sits on a leg's holder and knows the leg's skin, which lies outside of the holder but follows its bones.
class LegMeshLinker : public Component {
 public:
  Ref<Object> legBaseObject;
  FIELDS(legBaseObject)

  Ref<MeshRenderer> LegMesh() const { return legBaseObject ? legBaseObject->Get<MeshRenderer>() : nullptr; }
};
