#include "engine/canvas/TouchArea.h"

#include "engine/scene/Scene.h"

COMPONENT(TouchArea)

TouchArea::TouchArea() {
  all.push_back(this);
}

TouchArea::~TouchArea() {
  all.erase(std::ranges::find(all, this));
}

bool TouchArea::Covers(Vector3 seen) const {
  const Vector3 scale = object->Scale();
  if (scale.x == 0 || scale.y == 0) return false;
  const Vector2 away{(seen.x - centre.x) / half.x, (seen.y - centre.y) / half.y};
  return isRound ? away.Length() <= 1 : std::max(std::abs(away.x), std::abs(away.y)) <= 1;
}

bool TouchArea::Contains(Vector2 point) const {
  const Pose& pose = object->WorldPose();
  return Covers(pose.Inward(Vector3{point.x, point.y, pose.position.z}));
}

Ref<TouchArea> TouchArea::At(const World& world, Vector2 point, int layers) {
  Ref<TouchArea> foremost;
  for (TouchArea* area : all) {
    if (!area->IsActive() || &area->object->world != &world || !(layers >> area->object->layer & 1)) continue;
    if (foremost && foremost->object->Position().z <= area->object->Position().z) continue;
    if (area->Contains(point)) foremost = area;
  }
  return foremost;
}
