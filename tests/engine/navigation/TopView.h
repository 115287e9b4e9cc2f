#pragma once
#include "engine/drawing/gl/Picture.h"
#include "engine/navigation/Navigation.h"

/// Draws ground and paths as seen from above.
class TopView {
 public:
  TopView(Vector3 low, Vector3 high, int pixelsAMetre = 10)
      : low(low),
        scale(pixelsAMetre),
        picture(int((high.x - low.x) * scale), int((high.z - low.z) * scale), {40, 44, 52, 255}) {}

  /// Light where a small body can stand, darker where only a larger one cannot.
  void DrawGround(const Navigation& navigation, float height) {
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x) {
        const Vector3 point{low.x + (x + 0.5f) / scale, height, low.z + (y + 0.5f) / scale};
        int sizes = 0;
        for (float radius : Navigation::bodyRadii) {
          const auto nearest = navigation.NearestPoint(point, 0.3f, radius);
          sizes += nearest && std::hypot(nearest->x - point.x, nearest->z - point.z) < 0.01f;
        }
        const auto tone = uint8_t(70 + 40 * sizes);
        if (sizes) picture.At(x, y) = {tone, tone, uint8_t(tone - 20), 255};
      }
  }

  void DrawPath(const std::vector<Vector3>& corners, Pixel color) {
    for (size_t i = 0; i + 1 < corners.size(); ++i) {
      const Vector3 way = corners[i + 1] - corners[i];
      const int steps = int(way.Length() * scale * 2) + 1;
      for (int s = 0; s <= steps && steps < 10000; ++s) Dot(corners[i] + way * (float(s) / steps), 1, color);
    }
    for (Vector3 corner : corners) Dot(corner, 3, color);
  }

  void Dot(Vector3 point, int radius, Pixel color) {
    const int x = int((point.x - low.x) * scale), y = int((point.z - low.z) * scale);
    for (int dy = -radius; dy <= radius; ++dy)
      for (int dx = -radius; dx <= radius; ++dx)
        if (picture.Has(x + dx, y + dy)) picture.At(x + dx, y + dy) = color;
  }

  Vector3 low;
  float scale;
  Picture picture;
};
