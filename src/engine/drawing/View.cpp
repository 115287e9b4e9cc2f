/*
 * Converts between the world, pixels and clip space for one camera, and tests whether boxes are in
 * view. All of it starts from a point's offset to the eye, split along right, up and forward,
 * which must be perpendicular unit vectors.
 */
#include "engine/drawing/View.h"

Vector3 View::ToScreen(Vector3 point) const {
  const Vector3 away = point - eye;
  // Half the height seen at that depth. With reach 0.5, depth 10 and an area of 200 by 100 it is
  // 5, so a point 5 to the right has share 0.5 and lands at x = 150. At depth 0 a perspective view
  // divides by zero, and behind the eye the picture is mirrored, so look at z first.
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

// Rejects a box only when it lies wholly beyond one plane; one near a corner may pass though it is
// out of view.
bool View::Sees(const Box& box) const {
  const Vector3 away = box.centre - eye;
  const float depth = Dot(away, forward), deep = box.Reach(forward);
  if (depth + deep < near || depth - deep > far) return false;
  for (const auto& [side, limit] : {std::pair{right, reach * Aspect()}, {up, reach}}) {
    // The planes through the eye and the picture's edges, or parallel ones.
    for (const Vector3 outward : {side, -side}) {
      const Vector3 normal = isOrthographic ? outward : outward - forward * limit;
      if (Dot(away, normal) - box.Reach(normal) > (isOrthographic ? limit : 0)) return false;
    }
  }
  return true;
}

std::array<float, 16> View::ToClip(Vector3 origin) const {
  const Vector3 x = right * (1 / (reach * Aspect())), y = up * (1 / reach), away = origin - eye;
  const float range = far - near;
  // Depth runs from -1 at near to 1 at far after the division by w. In perspective with near 1 and
  // far 3, depth 3 gives 3 * 2 - 3 = 3, divided by w = 3.
  const Vector3 z = forward * (isOrthographic ? 2 / range : (far + near) / range);
  const Vector3 w = isOrthographic ? Vector3{} : forward;
  const float nearest = isOrthographic ? -(far + near) / range : -2 * far * near / range;
  return {x.x,
          y.x,
          z.x,
          w.x,
          x.y,
          y.y,
          z.y,
          w.y,
          x.z,
          y.z,
          z.z,
          w.z,  //
          Dot(x, away),
          Dot(y, away),
          Dot(z, away) + nearest,
          isOrthographic ? 1 : Dot(w, away)};
}
