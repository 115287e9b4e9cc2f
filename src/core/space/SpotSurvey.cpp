#include "core/space/SpotSurvey.h"

#include "engine/physics/Physics.h"

/// Less than this, in metres, is touching.
static constexpr float leastOverlap = 1e-4f;

/// An obstacle. Boxes and balls, which most things are made of, are tested here: there may be thousands of questions.
struct SpotSurvey::Shape {
  /// How far a turned box reaches in some direction.
  struct Shadow {
    Vector3 direction, absolute;
    float middle, half;
  };
  const Collider& collider;
  Box bounds = collider.Bounds();
  bool isBall = dynamic_cast<const BallCollider*>(&collider);
  std::vector<Shadow> shadows;

  explicit Shape(const Collider& collider) : collider(collider) {
    if (const auto* box = dynamic_cast<const BoxCollider*>(&collider)) CastShadows(*box);
  }

  /// Two boxes are apart when some direction separates them. It is one across a side of either box, which for the
  /// upright one are its bounds, or one across an edge of each.
  void CastShadows(const BoxCollider& box) {
    static constexpr Vector3 axes[3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    const Pose& pose = collider.object->WorldPose();
    const Vector3 half = box.Shape().half * pose.scale, centre = pose.Outward(box.Shape().centre);
    const auto Add = [&](Vector3 direction) {
      const Vector3 own = pose.rotation.Inverse() * direction;
      shadows.push_back({direction,
                         {std::abs(direction.x), std::abs(direction.y), std::abs(direction.z)},
                         Dot(direction, centre),
                         std::abs(own.x * half.x) + std::abs(own.y * half.y) + std::abs(own.z * half.z)});
    };
    for (const Vector3& side : axes) Add(pose.rotation * side);
    for (const Vector3& side : axes)
      for (const Vector3& edge : axes)
        if (const Vector3 across = Cross(pose.rotation * side, edge); Dot(across, across) > 1e-6f)
          Add(across.Normalized());
  }

  bool Meets(const Box& place) const {
    const Vector3 apart = bounds.centre - place.centre, reach = bounds.half + place.half;
    const auto IsNear = [](float apart, float reach) { return std::abs(apart) < reach - leastOverlap; };
    if (!IsNear(apart.x, reach.x) || !IsNear(apart.y, reach.y) || !IsNear(apart.z, reach.z)) return false;
    if (isBall) {
      const Vector3 nearest = Most(place.Low(), Least(place.High(), bounds.centre));
      return (nearest - bounds.centre).Length() < bounds.half.x - leastOverlap;
    }
    for (const Shadow& shadow : shadows)
      if (!IsNear(Dot(shadow.direction, place.centre) - shadow.middle, Dot(shadow.absolute, place.half) + shadow.half))
        return false;
    return !shadows.empty() || Physics::DoesMeet(collider, place);
  }
};

SpotSurvey::SpotSurvey(const Box& start) : start(start) {
  static constexpr float longestStep = 2;
  size = Least(start.half, {longestStep, longestStep, longestStep});
}

Box SpotSurvey::PlaceAt(Step step) const {
  return {start.centre + size * Vector3{float(step[0]), float(step[1]), float(step[2])}, start.half};
}

Box SpotSurvey::Region(int newReach) {
  reach = newReach;
  taken.reset();
  return {start.centre, start.half + size * float(reach)};
}

size_t SpotSurvey::Index(Step step) {
  return size_t(((step[0] + farthest) * width + step[1] + farthest) * width + step[2] + farthest);
}

void SpotSurvey::Take(const Collider& obstacle, int reach) {
  const Shape shape(obstacle);
  const Vector3 low = shape.bounds.Low() - start.half - start.centre;
  const Vector3 high = shape.bounds.High() + start.half - start.centre;
  const auto First = [&](float away, float step) {
    return step > 0 ? std::max(int(std::ceil(std::max(away / step, -1e3f))), -reach) : -reach;
  };
  const auto Last = [&](float away, float step) {
    return step > 0 ? std::min(int(std::floor(std::min(away / step, 1e3f))), reach) : reach;
  };
  const Step from{First(low.x, size.x), First(low.y, size.y), First(low.z, size.z)};
  const Step to{Last(high.x, size.x), Last(high.y, size.y), Last(high.z, size.z)};
  if (from[0] <= to[0] && from[1] <= to[1] && from[2] <= to[2]) Take(shape, from, to);
}

/// Calls `act` for all steps in a range, as long as it answers true; answers whether it always has.
static bool AreAll(SpotSurvey::Step low, SpotSurvey::Step high, const auto& act) {
  for (int x = low[0]; x <= high[0]; ++x)
    for (int y = low[1]; y <= high[1]; ++y)
      for (int z = low[2]; z <= high[2]; ++z)
        if (!act(SpotSurvey::Step{x, y, z})) return false;
  return true;
}

void SpotSurvey::Take(const Shape& obstacle, Step low, Step high) {
  if (AreAll(low, high, [&](Step step) { return IsTaken(step); })) return;
  const Box first = PlaceAt(low), last = PlaceAt(high), covered = first.Around(last);
  if (!obstacle.Meets(covered)) return;
  const Box shared{covered.centre, start.half * 2 - covered.half};
  const bool isOne = low == high;
  if (isOne || (shared.half.x > 0 && shared.half.y > 0 && shared.half.z > 0 && obstacle.Meets(shared))) {
    AreAll(low, high, [&](Step step) {
      taken.set(Index(step));
      return true;
    });
    return;
  }
  int longest = 0;
  for (int axis = 1; axis < 3; ++axis)
    if (high[axis] - low[axis] > high[longest] - low[longest]) longest = axis;
  const int middle = low[longest] + (high[longest] - low[longest]) / 2;
  Step end = high, begin = low;
  end[longest] = middle;
  begin[longest] = middle + 1;
  Take(obstacle, low, end);
  Take(obstacle, begin, high);
}
