#pragma once
#include <array>

#include "engine/base/Geometry.h"

/// How a camera sees at one moment. All that is drawn is measured from its eye, so that it stays as sharp 10,000 metres
/// from the origin as near it.
struct View {
  Vector3 eye;
  Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
  bool isOrthographic = false;
  float reach = 1;  // half the height seen: in metres when orthographic, else at a distance of one metre
  float near = 0.1f, far = 500;
  Rect area{{0, 0}, {1, 1}};  // of the screen or texture that it fills, in pixels

  float Aspect() const { return area.Size().x / area.Size().y; }

  /// Where a point of the world shows: x and y in pixels, z its distance in front of the eye.
  Vector3 ToScreen(Vector3 point) const;
  /// The point of the world that shows at that pixel, at that distance in front of the eye.
  Vector3 FromScreen(Vector3 point) const;

  /// Whether any of the box may be seen.
  bool Sees(const Box& box) const;
  /// How far a point lies in front of the eye.
  float Depth(Vector3 point) const { return Dot(point - eye, forward); }
  /// How large a pixel is at that distance, in metres.
  float PixelSize(float depth) const { return 2 * reach * (isOrthographic ? 1 : depth) / area.Size().y; }

  /// Takes points that are measured from `origin`, unturned, to OpenGL's clip space. Column after column.
  std::array<float, 16> ToClip(Vector3 origin) const;
};
