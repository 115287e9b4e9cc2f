#pragma once
#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"

class Random;

// Left-handed space: x right, y up, z forward, in metres. Angles are degrees.

inline constexpr float pi = 3.14159265f;

struct Vector2 {
  float x = 0, y = 0;
  FIELDS(x, y)

  Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
  Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
  Vector2 operator*(Vector2 b) const { return {x * b.x, y * b.y}; }
  Vector2 operator*(float by) const { return {x * by, y * by}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  bool operator==(const Vector2&) const = default;
  float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;
  FIELDS(x, y, z)

  Vector3 operator+(Vector3 b) const { return {x + b.x, y + b.y, z + b.z}; }
  Vector3 operator-(Vector3 b) const { return {x - b.x, y - b.y, z - b.z}; }
  Vector3 operator*(Vector3 b) const { return {x * b.x, y * b.y, z * b.z}; }
  Vector3 operator*(float by) const { return {x * by, y * by, z * by}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  Vector3& operator*=(float by) { return *this = *this * by; }
  bool operator==(const Vector3&) const = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }

  /// The same direction with length 1; zero stays zero.
  Vector3 Normalized() const {
    const float length = Length();
    return length > 1e-12f ? *this * (1 / length) : Vector3{};
  }
  bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }
};

inline float Dot(Vector3 a, Vector3 b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
/// Between two values of any kind that can be added and scaled; not clamped.
template <class T>
T Mix(T a, T b, float share) {
  return a + (b - a) * share;
}
/// 0 up to `from`, 1 from `to` on, and an S between them.
inline float SmoothShare(float value, float from, float to) {
  const float share = std::clamp((value - from) / (to - from), 0.f, 1.f);
  return share * share * (3 - 2 * share);
}
inline Vector3 Least(Vector3 a, Vector3 b) {
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}
inline Vector3 Most(Vector3 a, Vector3 b) {
  return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
}

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  FIELDS(x, y, z, w)

  /// Turns about z first, then x, then y.
  static Quaternion FromAngles(Vector3 degrees);
  static Quaternion About(Vector3 axis, float degrees);
  /// Turns forward (z) to `direction` and up as near to `up` as that allows; no turn for a direction of length 0.
  static Quaternion Looking(Vector3 direction, Vector3 up = {0, 1, 0});
  /// The shortest turn from one direction to another.
  static Quaternion Between(Vector3 from, Vector3 to);
  /// Part of the way from a to b at even speed, the shorter way round; `share` is not clamped.
  static Quaternion Slerp(Quaternion a, Quaternion b, float share);

  /// The angles that FromAngles takes, each from 0 up to 360.
  Vector3 Angles() const;
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;
  bool operator==(const Quaternion&) const = default;

  Quaternion operator*(Quaternion b) const {
    return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y - x * b.z + y * b.w + z * b.x,
            w * b.z + x * b.y - y * b.x + z * b.w, w * b.w - x * b.x - y * b.y - z * b.z};
  }
  Vector3 operator*(Vector3 v) const {
    const Vector3 axis{x, y, z}, twice = Cross(axis, v) * 2;
    return v + twice * w + Cross(axis, twice);
  }
};

/// Part of the way from a to b on an arc about the origin: direction and length change at even speed. `share` is not
/// clamped.
inline Vector3 Slerp(Vector3 a, Vector3 b, float share) {
  const Quaternion turn = Quaternion::Slerp({}, Quaternion::Between(a, b), share);
  const Vector3 direction = a == Vector3{} ? b.Normalized() : turn * a.Normalized();
  return direction * Mix(a.Length(), b.Length(), share);
}

/// Any turn, all being equally likely.
Quaternion RandomRotation(Random& random);

/// The angle between two turns, 0 to 180 degrees.
float AngleBetween(Quaternion a, Quaternion b);

/// Where something is, how it is turned and how large it is.
struct Pose {
  Vector3 position;
  Quaternion rotation;
  Vector3 scale{1, 1, 1};
  FIELDS(position, rotation, scale)

  /// A point, given as seen from this pose, as seen from outside.
  Vector3 Outward(Vector3 point) const { return position + rotation * (scale * point); }
  /// `inner`, given as seen from this pose, as seen from outside.
  Pose Outward(const Pose& inner) const {
    return {Outward(inner.position), rotation * inner.rotation, scale * inner.scale};
  }

  /// A point, given as seen from outside, as seen from this pose. An axis of scale zero counts as full size, so that
  /// something hung under a parent that is about to grow appears at its own size, never as not-a-number.
  Vector3 Inward(Vector3 point) const { return Shrink() * (rotation.Inverse() * (point - position)); }
  Pose Inward(const Pose& outer) const {
    return {Inward(outer.position), rotation.Inverse() * outer.rotation, Shrink() * outer.scale};
  }

 private:
  Vector3 Shrink() const {
    const auto Over = [](float size) { return size == 0 ? 1 : 1 / size; };
    return {Over(scale.x), Over(scale.y), Over(scale.z)};
  }
};

/// An upright box, measured from its centre.
struct Box {
  Vector3 centre;
  Vector3 half;  // half its size along each axis
  FIELDS(centre, half)

  Vector3 Low() const { return centre - half; }
  Vector3 High() const { return centre + half; }
  static Box FromCorners(Vector3 low, Vector3 high) { return {(low + high) * 0.5f, (high - low) * 0.5f}; }
  /// How far it extends from its centre along a direction.
  float Reach(Vector3 direction) const {
    return std::abs(direction.x) * half.x + std::abs(direction.y) * half.y + std::abs(direction.z) * half.z;
  }
  /// The smallest box around both.
  Box Around(const Box& other) const { return FromCorners(Least(Low(), other.Low()), Most(High(), other.High())); }
  bool Contains(Vector3 point) const {
    const Vector3 away = point - centre;
    return std::abs(away.x) <= half.x && std::abs(away.y) <= half.y && std::abs(away.z) <= half.z;
  }
  bool Meets(const Box& other) const {
    const Vector3 away = other.centre - centre, reach = half + other.half;
    return std::abs(away.x) <= reach.x && std::abs(away.y) <= reach.y && std::abs(away.z) <= reach.z;
  }
};

/// The upright box around a box that is given as seen from a pose.
inline Box Outward(const Pose& pose, const Box& inner) {
  const Vector3 x = pose.rotation * Vector3{pose.scale.x * inner.half.x, 0, 0},
                y = pose.rotation * Vector3{0, pose.scale.y * inner.half.y, 0},
                z = pose.rotation * Vector3{0, 0, pose.scale.z * inner.half.z};
  const auto Reach = [](float a, float b, float c) { return std::abs(a) + std::abs(b) + std::abs(c); };
  return {pose.Outward(inner.centre), {Reach(x.x, y.x, z.x), Reach(x.y, y.y, z.y), Reach(x.z, y.z, z.z)}};
}

/// An upright rectangle on a screen, a panel or a picture.
struct Rect {
  Vector2 low, high;  // its lower left and upper right corner
  FIELDS(low, high)

  Vector2 Size() const { return high - low; }
  Vector2 Centre() const { return (low + high) * 0.5f; }
  bool IsEmpty() const { return !(low.x < high.x && low.y < high.y); }
  bool Contains(Vector2 point) const {
    return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y;
  }
  /// What both have in common; empty when they are apart.
  Rect Within(const Rect& other) const {
    return {{std::max(low.x, other.low.x), std::max(low.y, other.low.y)},
            {std::min(high.x, other.high.x), std::min(high.y, other.high.y)}};
  }
  bool operator==(const Rect&) const = default;
};

/// Red, green, blue and opacity, each from 0 to 1; brighter than 1 is allowed where light is meant.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  FIELDS(r, g, b, a)

  Color operator+(Color c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
  Color operator-(Color c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
  Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
  Color operator*(float by) const { return {r * by, g * by, b * by, a * by}; }
  bool operator==(const Color&) const = default;
};
