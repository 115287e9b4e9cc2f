/*
 * Builds, blends and takes apart turns held as quaternions. FromAngles and Looking are put
 * together from About, which takes degrees and halves the angle, and Angles undoes FromAngles. A
 * quaternion and its negative are the same turn, so Slerp and AngleBetween have to allow for
 * either sign.
 */
#include "engine/base/Geometry.h"

#include "engine/base/Random.h"

static constexpr float degree = pi / 180;

Quaternion Quaternion::About(Vector3 axis, float degrees) {
  const Vector3 part = axis.Normalized() * std::sin(degrees * degree / 2);
  return {part.x, part.y, part.z, std::cos(degrees * degree / 2)};
}

Quaternion Quaternion::FromAngles(Vector3 degrees) {
  return About({0, 1, 0}, degrees.y) * About({1, 0, 0}, degrees.x) * About({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::Between(Vector3 from, Vector3 to) {
  const Vector3 a = from.Normalized(), b = to.Normalized();
  const float cosine = Dot(a, b);
  // Here both the cross product and 1 + cosine near zero, leaving nothing to normalize below.
  if (cosine < -0.999999f) {  // opposite: any axis across will do
    const Vector3 across = Cross(a, std::abs(a.x) < 0.9f ? Vector3{1, 0, 0} : Vector3{0, 1, 0});
    return About(across, 180);
  }
  const Vector3 axis = Cross(a, b);
  // Normalizing halves the angle without trigonometry: for 90 degrees the axis has length 1 and w
  // is 1, which become 0.707 each, the sine and cosine of 45.
  return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Quaternion Quaternion::Looking(Vector3 direction, Vector3 up) {
  const Vector3 forward = direction.Normalized();
  if (forward == Vector3{}) return {};
  const Vector3 right = Cross(up, forward).Normalized();
  // With up along the view, or zero, no right axis exists to fix the roll.
  if (right == Vector3{}) return Between({0, 0, 1}, forward);
  const float heading = std::atan2(forward.x, forward.z) / degree;
  // A positive turn about x lowers the view, hence the minus: a forward.y of 0.5 gives -30. The
  // clamp keeps rounding from pushing asin out of its range.
  const float pitch = -std::asin(std::clamp(forward.y, -1.f, 1.f)) / degree;
  const Quaternion upright = FromAngles({pitch, heading, 0});
  // With another "up" than the world's, roll about the new forward axis until right is right.
  const Vector3 now = upright * Vector3{1, 0, 0};
  const float roll = std::atan2(Dot(Cross(now, right), forward), Dot(now, right)) / degree;
  return About(forward, roll) * upright;
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(x * x + y * y + z * z + w * w);
  // Written as a negation so that not-a-number also ends up as no turn.
  if (!(length > 1e-12f && length < INFINITY)) return {};
  return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float share) {
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  // Flipping one sign keeps the turn but takes the shorter way.
  if (cosine < 0) {
    b = {-b.x, -b.y, -b.z, -b.w};
    cosine = -cosine;
  }
  float fromA = 1 - share, fromB = share;
  // For nearly equal turns the sine nears zero, so the plain shares are kept instead of dividing
  // by it.
  if (cosine < 0.9995f) {
    const float angle = std::acos(cosine), sine = std::sin(angle);
    fromA = std::sin(fromA * angle) / sine;
    fromB = std::sin(fromB * angle) / sine;
  }
  return Quaternion{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                    a.w * fromA + b.w * fromB}
      .Normalized();
}

Vector3 Quaternion::Angles() const {
  const auto Positive = [](float radians) {
    // Brings -90 to 270, for example.
    const float degrees = std::fmod(radians / degree + 360, 360.f);
    return degrees < 360 ? degrees : 0;
  };
  const Vector3 forward = *this * Vector3{0, 0, 1};
  const float level = std::hypot(forward.x, forward.z), pitch = std::atan2(-forward.y, level);
  if (level < 1e-4f)  // straight up or down: heading and roll are one turn, all of it counts as heading
    return {Positive(pitch), Positive(2 * std::atan2(y, w)), 0};
  // Roll comes from the heights of the turned x and y axes; both shrink with the cosine of pitch,
  // which cancels out in atan2.
  return {Positive(pitch), Positive(std::atan2(forward.x, forward.z)),
          Positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

float AngleBetween(Quaternion a, Quaternion b) {
  const float cosine = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
  return 2 * std::acos(std::min(cosine, 1.f)) / degree;
}

Quaternion RandomRotation(Random& random) {
  // The squares of inner and outer add up to 1, so the result has unit length without normalizing.
  const float part = random.Fraction(), a = random.Between(0, 2 * pi), b = random.Between(0, 2 * pi);
  const float inner = std::sqrt(1 - part), outer = std::sqrt(part);
  return {inner * std::sin(a), inner * std::cos(a), outer * std::sin(b), outer * std::cos(b)};
}
