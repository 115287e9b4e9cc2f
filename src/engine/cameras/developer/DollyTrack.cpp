/*
 * Puts its object on a cubic curve through the points and turns it to its target or along the
 * track.
 */
#include "engine/cameras/developer/DollyTrack.h"

#include "engine/scene/Scene.h"

COMPONENT(DollyTrack)

Vector3 DollyTrack::PointAt(float position) const {
  if (points.empty()) return object->Position();
  position = std::clamp(position, 0.f, MaxPosition());
  const int from = int(position);
  // Beyond either end the outermost point is repeated, so the first and last points need no
  // neighbour.
  const auto Point = [&](int offset) { return points[std::clamp(from + offset, 0, int(points.size()) - 1)]; };
  // Each point is passed in the direction from the one before it to the one after it.
  const Vector3 way = Point(1) - Point(0), out = (Point(1) - Point(-1)) * 0.5f, in = (Point(2) - Point(0)) * 0.5f;
  const float t = position - float(from);
  // Gives Point(0) at t = 0 and Point(1) at t = 1, with `out` and `in` as the speeds there.
  return Point(0) + (out + (way * 3 - out * 2 - in + (out + in - way * 2) * t) * t) * t;
}

void DollyTrack::AfterFrame() {
  object->SetPosition(PointAt(pathPosition));
  const Vector3 ahead =
      lookAt ? lookAt->Position() - object->Position() : PointAt(pathPosition + 0.01f) - PointAt(pathPosition - 0.01f);
  // Without a direction, as with no points and no target, the rotation stays.
  if (ahead != Vector3{}) object->SetRotation(Quaternion::Looking(ahead));
}
