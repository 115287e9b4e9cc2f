/*
 * Measures how far a point lies from a piece of clay, and finds a box around the piece. A query is
 * first mirrored if need be, then folded for the copies, and only then taken into the shape's own
 * space, where the formula for its kind applies. The box grows the other way round: shape, copies,
 * mirror image.
 */
#include "Shape.h"

static Vector3 Absolute(Vector3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

// Scales the point to a unit ball, then divides by the length of the gradient to get back to real
// units. With size {2, 1, 1} and p {4, 0, 0}, depth is 2 and steepness 1, which gives 2.
static float DistanceOfBall(Vector3 p, Vector3 size) {
  const Vector3 inner{p.x / size.x, p.y / size.y, p.z / size.z};
  const Vector3 slope{inner.x / size.x, inner.y / size.y, inner.z / size.z};
  const float depth = inner.Length(), steepness = slope.Length();
  // At the centre both lengths are zero and the quotient would have no value.
  return steepness < 1e-6f ? -std::min({size.x, size.y, size.z}) : depth * (depth - 1) / steepness;
}

static float DistanceOfBox(Vector3 p, Vector3 size, float roundness) {
  const Vector3 away = Absolute(p) - (size - Vector3{roundness, roundness, roundness});
  return Most(away, {}).Length() + std::min(std::max({away.x, away.y, away.z}), 0.f) - roundness;
}

// Works on radius and height alone, with a drum shrunk by the roundness, and takes the nearer of
// lid and slanted side.
static float DistanceOfDrum(Vector3 p, Vector3 size, float roundness) {
  const float low = size.x - roundness, half = size.y - roundness, high = size.z - roundness;
  const Vector2 q{std::hypot(p.x, p.z), p.y}, side{high - low, 2 * half};
  const Vector2 toLid{q.x - std::min(q.x, q.y < 0 ? low : high), std::abs(q.y) - half};
  const Vector2 fromTop{high - q.x, half - q.y};
  const float along = (fromTop.x * side.x + fromTop.y * side.y) / (side.x * side.x + side.y * side.y);
  const Vector2 toSide = side * std::clamp(along, 0.f, 1.f) - fromTop;
  const float away = std::min(toLid.Length(), toSide.Length());
  return (toSide.x < 0 && toLid.y < 0 ? -away : away) - roundness;
}

static float DistanceOfTube(Vector3 p, const std::vector<Shape::Stop>& stops) {
  // Fewer than two stops leave this value, which means no surface anywhere near.
  float least = 1e9f;
  for (size_t i = 0; i + 1 < stops.size(); ++i) {
    const Vector3 along = stops[i + 1].at - stops[i].at, away = p - stops[i].at;
    // The lower limit keeps two stops at the same place from dividing by zero.
    const float share = std::clamp(Dot(away, along) / std::max(Dot(along, along), 1e-8f), 0.f, 1.f);
    least = std::min(least, (away - along * share).Length() - Mix(stops[i].radius, stops[i + 1].radius, share));
  }
  return least;
}

float Shape::DistanceOfOne(Vector3 point) const {
  if (copies > 1) {  // fold space about the upright axis, so that one shape stands for all
    const float step = 2 * pi / copies, distance = std::hypot(point.x, point.z);
    // With 4 copies the step is 90 degrees, so a point at 100 degrees folds to 10. Parts of the
    // shape more than half a step from the x axis are never reached.
    const float angle = std::atan2(point.z, point.x), folded = angle - step * std::round(angle / step);
    point = {distance * std::cos(folded), point.y, distance * std::sin(folded)};
  }
  const Vector3 p = unturn * (point - at);
  switch (kind) {
    case Kind::Ball: return DistanceOfBall(p, size);
    case Kind::Box: return DistanceOfBox(p, size, roundness);
    case Kind::Drum: return DistanceOfDrum(p, size, roundness);
    case Kind::Ring: return Vector2{std::hypot(p.x, p.z) - size.x, p.y}.Length() - size.y;
    case Kind::Tube: break;
  }
  // Dividing by the squash stretches distances, so the smaller factor shrinks them again: with
  // squash.z = 0.5, a z of 2 is measured as 4 and comes back as 2.
  return DistanceOfTube({p.x / squash.x, p.y, p.z / squash.z}, stops) * std::min(squash.x, squash.z);
}

float Shape::Distance(Vector3 point) const {
  const float distance = DistanceOfOne(point);
  return hasMirrorImage ? Melt(distance, DistanceOfOne({point.x, point.y, -point.z}), melt) : distance;
}

Box Shape::Bounds() const {
  Box bounds{at, {}};
  // A ball looks the same however it is turned, so turned shapes can be enclosed without working
  // out their corners.
  const auto Add = [&](Vector3 centre, float radius) { bounds = bounds.Around({centre, {radius, radius, radius}}); };
  if (kind == Kind::Tube)
    for (const Stop& stop : stops) Add(at + unturn.Inverse() * (stop.at * squash), stop.radius);
  else if (kind == Kind::Ring) Add(at, size.x + size.y);
  else if (kind == Kind::Drum) Add(at, std::hypot(std::max(size.x, size.z), size.y));
  else if (unturn == Quaternion{}) bounds.half = size;
  else Add(at, kind == Kind::Ball ? std::max({size.x, size.y, size.z}) : size.Length());

  if (copies > 1) {
    // The corner furthest from the axis sweeps a circle that holds every copy.
    const float reach =
        std::hypot(std::abs(bounds.centre.x) + bounds.half.x, std::abs(bounds.centre.z) + bounds.half.z);
    bounds = {{0, bounds.centre.y, 0}, {reach, bounds.half.y, reach}};
  }
  if (hasMirrorImage) {
    const Vector3 centre = bounds.centre;
    bounds = bounds.Around({{centre.x, centre.y, -centre.z}, bounds.half});
  }
  return bounds;
}

float Melt(float a, float b, float width) {
  // Equal distances get the full filling of width / 6, and a difference of width or more gets
  // none. The lower limit lets a width of 0 give the plain minimum.
  const float share = std::max(width - std::abs(a - b), 0.f) / std::max(width, 1e-4f);
  return std::min(a, b) - share * share * share * width / 6;
}
