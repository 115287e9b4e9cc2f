/*
 * Draws a line through points as a ribbon that turns to the camera or to the object's up. Course
 * brings the points into the world, and both Bounds and Draw start from it. Draw measures the
 * length up to each point, which then decides width, colour and place in the texture, and cuts the
 * stretches wherever the texture starts over.
 */
#include "engine/drawing/flat/Line.h"

#include "engine/scene/Scene.h"

COMPONENT(Line)

std::vector<Vector3> Line::Course() const {
  std::vector<Vector3> course;
  const auto Add = [&](Vector3 point) {
    // Points closer together than this are dropped, since Draw divides by the length between
    // neighbours.
    if (point.IsFinite() && (course.empty() || (point - course.back()).Length() > 1e-5f)) course.push_back(point);
  };
  for (const Vector3 point : points) Add(isInWorld ? point : object->WorldPose().Outward(point));
  if (isClosed && course.size() > 2) Add(course.front());
  return course;
}

std::optional<Box> Line::Bounds() {
  const std::vector<Vector3> course = Course();
  if (course.empty()) return Box{object->Position(), {}};
  Vector3 low = course[0], high = low;
  for (const Vector3 point : course) {
    low = Least(low, point);
    high = Most(high, point);
  }
  const float half = std::max(startWidth, endWidth);  // corners reach further than half the width
  return Box::FromCorners(low - Vector3{half, half, half}, high + Vector3{half, half, half});
}

void Line::Draw(Flat& flat) {
  const std::vector<Vector3> course = Course();
  if (course.size() < 2) return;
  std::vector<float> along{0};  // the length up to each point
  for (size_t i = 1; i < course.size(); ++i) along.push_back(along.back() + (course[i] - course[i - 1]).Length());
  const size_t last = course.size() - 1;
  const bool isRing = isClosed && course.front() == course.back();
  const Vector3 up = object->Rotation() * Vector3{0, 1, 0};
  const Color tint = material ? material->color : Color{};
  const Texture* texture = material ? material->texture.get() : nullptr;

  // Half the width at a point, as a vector across the line. At corners it is longer, so that the ribbon stays even.
  const auto Across = [&](size_t i) {
    // The first point of a ring looks back along the closing stretch, so that both ends turn the
    // same way.
    const Vector3 before = (course[i ? i : isRing ? last : 1] - course[i ? i - 1 : isRing ? last - 1 : 0]).Normalized();
    const Vector3 after = i < last ? (course[i + 1] - course[i]).Normalized()
                          : isRing ? (course[1] - course[0]).Normalized()
                                   : before;
    // Where the line doubles back the two ways cancel out, so the one ahead is used.
    const Vector3 way = (before + after).Length() > 0.01f ? (before + after).Normalized() : after;
    const Vector3 towards = facing == Facing::Up       ? up
                            : flat.view.isOrthographic ? -flat.view.forward
                                                       : flat.view.eye - course[i];
    const float share = along[i] / along.back();
    // The dot is the cosine of half the turn: 0.71 at a right angle, which makes this 1.41 times
    // as long. Stopping at 0.5 keeps sharp corners within the full width that Bounds allows for.
    return Cross(way, towards).Normalized() *
           (Mix(startWidth, endWidth, share) * 0.5f / std::max(Dot(way, after), 0.5f));
  };
  const auto EdgeAt = [&](Vector3 middle, Vector3 across, float length) {
    return Flat::Edge{middle + across, middle - across, 0, Mix(startColor, endColor, length / along.back()) * tint};
  };

  Vector3 fromAcross = Across(0);
  for (size_t i = 1; i <= last; ++i) {
    const Vector3 toAcross = Across(i);
    // A texture that starts over needs a new piece wherever it does.
    const float step = texture && tile > 0 ? std::max(tile, along.back() / 1000) : along.back();
    for (float start = along[i - 1]; start < along[i];) {
      // With a tile of 1, a stretch from 0.5 to 2.2 is cut at 1 and 2, and the last piece has
      // places 0 to 0.2. The small addition counts a start that rounding left just short of a seam
      // as the next round.
      const float round = std::floor(start / step + 1e-4f), end = std::min(along[i], (round + 1) * step);
      const auto Cut = [&](float length) {
        const float share = (length - along[i - 1]) / (along[i] - along[i - 1]);
        Flat::Edge edge = EdgeAt(Mix(course[i - 1], course[i], share), Mix(fromAcross, toAcross, share), length);
        edge.place = length / step - round;
        return edge;
      };
      flat.Ribbon(Cut(start), Cut(end), texture);
      // Rounding may leave end no further than start, and the loop would then not finish.
      if (!(end > start)) break;
      start = end;
    }
    fromAcross = toAcross;
  }
}
