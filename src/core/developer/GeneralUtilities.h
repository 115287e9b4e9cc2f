#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"

struct GeneralUtilities {
  /// The edge from p1 to p2 counts as outside.
  static bool PointInsideTriangle(Vector2 p, Vector2 p0, Vector2 p1, Vector2 p2) {
    const float area = Cross(p1 - p0, p2 - p0);
    const float u = Cross(p - p0, p2 - p0) / area, v = Cross(p1 - p0, p - p0) / area;
    return v >= 0 && u >= 0 && u + v < 1;
  }

  /// In radians, positive when v lies to the left of u.
  static float AngleBetweenVectors(Vector2 u, Vector2 v) {
    const float angle = std::acos((u.x * v.x + u.y * v.y) / (u.Length() * v.Length()));
    return Cross(u, v) > 0 ? angle : -angle;
  }

 private:
  static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
};

/// A number that is usually the same and sometimes drawn from a range.
class RandomFloatRange {
 public:
  RandomFloatRange(float min, float max, float baseChance, float defaultValue)
      : min(min), max(max), baseChance(baseChance), defaultValue(defaultValue) {}

  float GetValue(Random& random) const {
    return random.Fraction() > baseChance ? defaultValue : random.Between(min, max);
  }

 private:
  float min, max, baseChance, defaultValue;
};
