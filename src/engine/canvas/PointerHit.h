#pragma once
#include "engine/drawing/Camera.h"
#include "engine/scene/Object.h"

class Canvas;

/// Where the pointer meets something, with all that decides what lies in front.
struct PointerHit {
  Ref<Object> object;
  Ref<Canvas> canvas;    // none for what stands freely in the world
  Ref<Camera> camera;    // through which it is seen; none on the screen
  int sortingOrder = 0;  // of the canvas
  int depth = 0;         // its turn on the canvas: higher ones cover lower ones
  float distance = 0;    // from where the line of sight begins
  Vector3 point;         // in the world
};

/// Where a line of sight meets the plane in which an object lies flat.
inline std::optional<Vector3> MeetSheet(const Camera::Ray& ray, const Pose& sheet) {
  const Vector3 normal = sheet.rotation * Vector3{0, 0, 1};
  const float slope = Dot(ray.direction, normal);
  if (std::abs(slope) < 1e-6f) return std::nullopt;
  const float distance = Dot(sheet.position - ray.from, normal) / slope;
  if (distance < 0) return std::nullopt;
  return ray.from + ray.direction * distance;
}
