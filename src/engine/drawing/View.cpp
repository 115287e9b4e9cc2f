#include "engine/drawing/View.h"

Vector3 View::ToScreen(Vector3 point) const {
  const Vector3 away = point - eye;
  const float depth = Dot(away, forward), half = reach * (isOrthographic ? 1 : depth);
  const Vector2 share{Dot(away, right) / (half * Aspect()), Dot(away, up) / half};
  const Vector2 pixel = area.Centre() + area.Size() * share * 0.5f;
  return {pixel.x, pixel.y, depth};
}

Vector3 View::FromScreen(Vector3 point) const {
  const Vector2 from = Vector2{point.x, point.y} - area.Centre();
  const float pixel = PixelSize(point.z);
  return eye + right * (from.x * pixel) + up * (from.y * pixel) + forward * point.z;
}

bool View::Sees(const Box& box) const {
  const Vector3 away = box.centre - eye;
  const auto Reach = [&](Vector3 direction) {  // of the box along that direction
    return std::abs(direction.x) * box.half.x + std::abs(direction.y) * box.half.y + std::abs(direction.z) * box.half.z;
  };
  const float depth = Dot(away, forward), deep = Reach(forward);
  if (depth + deep < near || depth - deep > far) return false;
  for (const auto& [side, limit] : {std::pair{right, reach * Aspect()}, {up, reach}}) {
    // The planes through the eye and the picture's edges, or parallel ones.
    for (const Vector3 outward : {side, -side}) {
      const Vector3 normal = isOrthographic ? outward : outward - forward * limit;
      if (Dot(away, normal) - Reach(normal) > (isOrthographic ? limit : 0)) return false;
    }
  }
  return true;
}

std::array<float, 16> View::ToClip() const {
  const float wide = 1 / (reach * Aspect()), high = 1 / reach, range = far - near;
  if (isOrthographic) {
    const Vector3 x = right * wide, y = up * high, z = forward * (2 / range);
    return {x.x, y.x, z.x, 0, x.y, y.y, z.y, 0, x.z, y.z, z.z, 0, 0, 0, -(far + near) / range, 1};
  }
  const Vector3 x = right * wide, y = up * high, z = forward * ((far + near) / range);
  return {x.x, y.x, z.x, forward.x, x.y, y.y, z.y, forward.y, x.z, y.z, z.z, forward.z, 0, 0, -2 * far * near / range,
          0};
}
