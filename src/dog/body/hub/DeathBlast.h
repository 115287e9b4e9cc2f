#pragma once
#include <vector>

#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/physics/Joint.h"
#include "engine/scene/Template.h"

struct GutFloraResource;
struct InventoryItem;

/// What becomes of a dead dog's legs, heads and tails: they are blown away from its body, to be eaten.
struct DeathBlast {
  Vector3 centre;
  float force = 6000, radius = 1, upwardsMod = 3;
  Template particles;  // spawned where each part tears off

  const InventoryItem* item = nullptr;  // whose food values the part takes; none: it is no food
  std::vector<const GutFloraResource*> additionalFlora, additionalFloraBoosted;

  static Color ColorOf(Ref<MeshRenderer> skin);
  void Tear(const Ref<Joint>& joint) const;
  /// Makes an object of its own from what came off, and throws it away. As food it has the colour of its skin.
  Ref<Object> Scatter(const std::string& name, const std::vector<Ref<Object>>& pieces, Ref<MeshRenderer> skin) const;
};
