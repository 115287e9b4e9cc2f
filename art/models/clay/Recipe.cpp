#include "Recipe.h"

float Recipe::Skin::Distance(Vector3 point) const {
  float distance = 1e9f;
  for (const Shape& shape : shapes) {
    const float own = shape.Distance(point);
    distance = shape.cuts ? -Melt(-distance, own, shape.melt) : Melt(distance, own, shape.melt);
  }
  return distance;
}

Box Recipe::Skin::Bounds() const {
  const Shape* first = nullptr;
  Box bounds;
  for (const Shape& shape : shapes)
    if (!shape.cuts) {
      bounds = first ? bounds.Around(shape.Bounds()) : shape.Bounds();
      first = &shape;
    }
  return bounds;
}

float Recipe::Distance(Vector3 point) const {
  float distance = 1e9f;
  for (const Skin& skin : skins) distance = std::min(distance, skin.Distance(point));
  return distance;
}

float Recipe::DistanceToAnything(Vector3 point) const {
  return std::min({Distance(point), neighbours.Distance(point), isGrounded ? point.y : 1e9f});
}

static bool AreSymmetric(const std::vector<Shape>& shapes) {
  for (const Shape& shape : shapes) {
    if (shape.hasMirrorImage) continue;
    if (shape.at.z != 0 || shape.unturn.x != 0 || shape.unturn.y != 0) return false;
    for (const Shape::Stop& stop : shape.stops)
      if (stop.at.z != 0) return false;
  }
  return true;
}

bool Recipe::IsSymmetric() const {
  for (const Skin& skin : skins)
    if (!AreSymmetric(skin.shapes)) return false;
  for (const MeshData::Bone& bone : bones)
    if (bone.from.z != 0 || bone.to.z != 0) return false;
  return AreSymmetric(neighbours.shapes);
}
