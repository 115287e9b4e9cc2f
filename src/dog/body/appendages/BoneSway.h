#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Object.h"

/// Lets a soft part, like an ear or a tail, lag behind when its object turns, and swing back. It bends the bones of the
/// mesh on its object, those at the tip the most. What is seen, not what is touched.
class BoneSway : public Component {
 public:
  void EachFrame() override;

 private:
  void Find();

  float lag = 0.06f;      // seconds by which the tip follows later
  float stiffness = 260;  // 1/s2; how eagerly it comes back
  float damping = 14;     // 1/s
  float mostBend = 50;    // degrees, of the whole chain
  FIELDS(lag, stiffness, damping, mostBend)

  struct Link {
    Ref<Object> bone;
    Quaternion rest;
    float share;  // of the whole bend
  };
  std::vector<Link> links;
  std::optional<Quaternion> lastRotation;
  Vector3 bend, speed;  // degrees, and degrees a second, about the object's own axes
};
