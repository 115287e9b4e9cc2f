/*
 * Turns a photo into a small icon. It first finds how far each pixel is from the solid part of the
 * photo, then derives rim and shadow from those distances, lays the thing over them at full size
 * and averages blocks of 4 by 4 pixels. Colours stay multiplied by their opacity until the final
 * division.
 */
#include "engine/drawing/flat/Sticker.h"

#include "engine/base/Geometry.h"

static constexpr int shrink = 4;
static constexpr Color rimColor{1, 0.985f, 0.95f, 1}, shadowColor{0.32f, 0.2f, 0.28f, 0.34f};

/// For every pixel the way to the nearest solid one, in pixels, found by one sweep up and one down.
static std::vector<float> DistancesToThing(const Picture& photo) {
  const int width = photo.width, height = photo.height;
  std::vector<Vector2> ways(photo.pixels.size(), {1e4f, 1e4f});
  const auto Way = [&](int x, int y) -> Vector2& { return ways[size_t(y) * width + x]; };
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      if (photo.At(x, y).a > 127) Way(x, y) = {};

  // Takes over a neighbour's way plus the step to it when that is shorter. Keeping the way as a
  // vector gives straight distances: two right and one up is 2.24, not 3.
  const auto Ask = [&](int x, int y, int right, int up) {
    if (!photo.Has(x + right, y + up)) return;
    const Vector2 other = Way(x + right, y + up) + Vector2{float(right), float(up)};
    if (other.Length() < Way(x, y).Length()) Way(x, y) = other;
  };
  // The order matters: a row asks the row finished just before it, then passes ways along itself
  // in both directions. The second sweep brings ways down from above.
  for (const int direction : {1, -1})
    for (int row = 0; row < height; ++row) {
      const int y = direction > 0 ? row : height - 1 - row;
      for (int x = 0; x < width; ++x)
        for (const int right : {-1, 0, 1}) Ask(x, y, right, -direction);
      for (int x = 0; x < width; ++x) Ask(x, y, -1, 0);
      for (int x = width - 1; x >= 0; --x) Ask(x, y, 1, 0);
    }
  std::vector<float> distances;
  for (const Vector2 way : ways) distances.push_back(way.Length());
  return distances;
}

/// Colours multiplied by their opacity, so that they can be added up.
static Color Multiplied(Color color, float strength = 1) {
  const float opacity = color.a * strength;
  return {color.r * opacity, color.g * opacity, color.b * opacity, opacity};
}

Picture MakeSticker(const Picture& photo) {
  const std::vector<float> distances = DistancesToThing(photo);
  const float rim = 0.026f * float(photo.width);
  // The shadow looks up beyond the highest row, where nothing solid is near.
  const auto Distance = [&](int x, int y) { return y < photo.height ? distances[size_t(y) * photo.width + x] : 1e4f; };
  const auto Smooth = [](float from, float to, float value) {
    const float share = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return share * share * (3 - 2 * share);
  };

  Picture sticker(photo.width / shrink, photo.height / shrink);
  for (int y = 0; y < sticker.height; ++y)
    for (int x = 0; x < sticker.width; ++x) {
      Color sum{0, 0, 0, 0};
      for (int part = 0; part < shrink * shrink; ++part) {
        const int fromX = x * shrink + part % shrink, fromY = y * shrink + part / shrink;
        const Pixel pixel = photo.At(fromX, fromY);
        const Color thing =
            Multiplied(Color{float(pixel.r), float(pixel.g), float(pixel.b), float(pixel.a)} * (1 / 255.f));
        // The half pixel softens the edge: with a rim of 26, the opacity is 1 at distance 25.5, a
        // half at 26 and 0 at 26.5.
        const Color edge = Multiplied(rimColor, std::clamp(rim - Distance(fromX, fromY) + 0.5f, 0.f, 1.f));
        // Measuring from a point higher up moves the shadow down. It is full up to 0.6 rims from
        // the thing and gone at 2.9.
        const Color shadow =
            Multiplied(shadowColor, 1 - Smooth(rim * 0.6f, rim * 2.9f, Distance(fromX, fromY + int(rim * 1.2f))));
        const Color below = edge + shadow * (1 - edge.a);
        sum = sum + thing + below * (1 - thing.a);
      }
      const auto ToByte = [](float share) { return uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); };
      // Dividing by the summed opacity both averages and undoes the multiplying. With 4 of 16
      // parts solid white, the colour stays 255 and the opacity becomes 64. The lower limit avoids
      // dividing by zero where all is empty.
      const float opacity = std::max(sum.a, 1e-6f);
      sticker.At(x, y) = {ToByte(sum.r / opacity), ToByte(sum.g / opacity), ToByte(sum.b / opacity),
                          ToByte(sum.a / (shrink * shrink))};
    }
  return sticker;
}
