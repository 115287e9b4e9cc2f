#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Object.h"

/// Lets fur lag behind what carries it: tells the fur, the second material of a renderer, how its object has moved.
class FurMotion : public Component {
 public:
  void Created() override;
  void EachStep() override;

 private:
  Ref<Object> referenceTransform;  // whose local position counts
  Ref<MeshRenderer> rendererTarget;
  float motionFalloff = 0.5f;  // share that is left of a movement a step later
  FIELDS(referenceTransform, rendererTarget, motionFalloff)

  std::shared_ptr<Material> furMat;
  Vector3 lastPos;
};
