#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace {

/// Squared distances from the pixels' centres to the outline, where it is within reach.
class Distances {
 public:
  static constexpr float far = 1e6f;
  Distances(int width, int height) : width(width), height(height), squares(size_t(width) * height, far) {}

  void Add(const DistanceField::Edge& edge, float reach) {
    const Vector2 way = edge.to - edge.from;
    const float perLength = 1 / std::max(way.x * way.x + way.y * way.y, 1e-12f);
    const auto First = [&](float a, float b) { return std::max(int(std::min(a, b) - reach), 0); };
    const auto End = [&](float a, float b, int limit) { return std::min(int(std::max(a, b) + reach) + 1, limit); };
    const int firstX = First(edge.from.x, edge.to.x), endX = End(edge.from.x, edge.to.x, width);
    const int firstY = First(edge.from.y, edge.to.y), endY = End(edge.from.y, edge.to.y, height);
    for (int y = firstY; y < endY; ++y) {
      const float offY = float(y) + 0.5f - edge.from.y;
      float* row = &squares[size_t(y) * width];
      for (int x = firstX; x < endX; ++x) {
        const float offX = float(x) + 0.5f - edge.from.x;
        const float along = std::min(std::max((offX * way.x + offY * way.y) * perLength, 0.f), 1.f);
        const float awayX = offX - way.x * along, awayY = offY - way.y * along;
        row[x] = std::min(row[x], awayX * awayX + awayY * awayY);
      }
    }
  }

  float At(int x, int y) const { return std::sqrt(squares[size_t(y) * width + x]); }

 private:
  int width, height;
  std::vector<float> squares;
};

/// Where a row of pixels crosses the outline, and whether it goes up or down there.
struct Crossing {
  float x;
  int turn;
};

}  // namespace

DistanceField DistanceField::Of(const std::vector<Edge>& outline, float thicken) {
  if (outline.empty()) return {};
  Vector2 low = outline[0].from, high = low;
  for (const Edge& edge : outline) {
    low = {std::min(low.x, edge.from.x), std::min(low.y, edge.from.y)};
    high = {std::max(high.x, edge.from.x), std::max(high.y, edge.from.y)};
  }
  DistanceField field;
  field.low = {std::floor(low.x) - reach, std::floor(low.y) - reach};
  field.width = int(std::ceil(high.x) - field.low.x) + reach;
  field.height = int(std::ceil(high.y) - field.low.y) + reach;

  Distances distances(field.width, field.height);
  std::vector<std::vector<Crossing>> crossings(field.height);
  for (const Edge& placed : outline) {
    const Edge edge{placed.from - field.low, placed.to - field.low};
    distances.Add(edge, reach + thicken + 1);
    const bool isUp = edge.from.y < edge.to.y;
    const Vector2 &lower = isUp ? edge.from : edge.to, &upper = isUp ? edge.to : edge.from;
    for (int y = int(std::ceil(lower.y - 0.5f)); float(y) + 0.5f < upper.y; ++y) {
      const float share = (float(y) + 0.5f - lower.y) / (upper.y - lower.y);
      crossings[y].push_back({Mix(lower.x, upper.x, share), isUp ? 1 : -1});
    }
  }

  field.pixels.resize(size_t(field.width) * field.height);
  for (int y = 0; y < field.height; ++y) {
    std::ranges::sort(crossings[y], {}, &Crossing::x);
    auto crossing = crossings[y].begin();
    int turns = 0;  // 0 outside
    for (int x = 0; x < field.width; ++x) {
      for (; crossing != crossings[y].end() && crossing->x < float(x) + 0.5f; ++crossing) turns += crossing->turn;
      const float inside = (turns ? 1.f : -1.f) * distances.At(x, y) + thicken;
      const float level = 127.5f + inside * 127.5f / reach;
      field.pixels[size_t(y) * field.width + x] = uint8_t(std::clamp(level, 0.f, 255.f));
    }
  }
  return field;
}
