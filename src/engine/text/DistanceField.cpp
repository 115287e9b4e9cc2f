#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

static constexpr float far = 1e10f;

/// Turns a line of squared distances, known on the shape's edge alone, into squared distances everywhere: each pixel is
/// the lowest point of a parabola, and the answer is the lower envelope of them all.
static void SpreadLine(float* line, int count, int step) {
  static thread_local std::vector<float> known, from;
  static thread_local std::vector<int> lowest;
  known.resize(count);
  lowest.resize(count);
  from.resize(count + 1);
  for (int i = 0; i < count; ++i) known[i] = line[i * step];

  int last = -1;
  for (int i = 0; i < count; ++i) {
    if (known[i] >= far) continue;
    float meets = -far;
    while (last >= 0) {
      const int other = lowest[last];
      meets = (known[i] - known[other] + float(i * i - other * other)) / float(2 * (i - other));
      if (meets > from[last]) break;
      --last;
    }
    if (last < 0) meets = -far;
    lowest[++last] = i;
    from[last] = meets;
  }
  if (last < 0) return;
  from[last + 1] = far;
  for (int i = 0, at = 0; i < count; ++i) {
    while (from[at + 1] < float(i)) ++at;
    const int other = lowest[at];
    line[i * step] = known[other] + float((i - other) * (i - other));
  }
}

static void Spread(std::vector<float>& squares, int width, int height) {
  for (int x = 0; x < width; ++x) SpreadLine(&squares[x], height, width);
  for (int y = 0; y < height; ++y) SpreadLine(&squares[size_t(y) * width], width, 1);
}

DistanceField DistanceField::Of(const uint8_t* coverage, int width, int height, int pitch, float thicken) {
  DistanceField field{(width + 1) / 2 + 2 * reach, (height + 1) / 2 + 2 * reach, {}};
  const int wide = field.width * 2, high = field.height * 2;
  std::vector<float> outside(size_t(wide) * high, far), inside(outside.size(), 0.f);  // squared distances to the edge
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const float share = float(coverage[y * pitch + x]) / 255.f;
      if (share == 0) continue;
      const size_t at = size_t(y + 2 * reach) * wide + x + 2 * reach;
      const float edge = 0.5f - share;  // a partly covered pixel holds the edge itself
      outside[at] = edge > 0 ? edge * edge : 0;
      inside[at] = share == 1 ? far : edge < 0 ? edge * edge : 0;
    }
  Spread(outside, wide, high);
  Spread(inside, wide, high);

  field.pixels.resize(size_t(field.width) * field.height);
  for (int y = 0; y < field.height; ++y)
    for (int x = 0; x < field.width; ++x) {
      float distance = 0;  // the sum of four, each in half pixels
      for (const int at : {0, 1, wide, wide + 1}) {
        const size_t pixel = size_t(2 * y) * wide + 2 * x + at;
        distance += std::sqrt(inside[pixel]) - std::sqrt(outside[pixel]);
      }
      const float level = 127.5f + (distance / 8 + thicken) * 127.5f / reach;
      field.pixels[size_t(y) * field.width + x] = uint8_t(std::clamp(level, 0.f, 255.f));
    }
  return field;
}
