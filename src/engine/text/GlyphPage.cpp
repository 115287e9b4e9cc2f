#include "engine/text/GlyphPage.h"

#include <algorithm>

std::optional<GlyphPage::Place> GlyphPage::Add(const DistanceField& field) {
  if (x + field.width + 1 > size) {
    x = 1;
    y += rowHeight + 1;
    rowHeight = 0;
  }
  if (x + field.width + 1 > size || y + field.height + 1 > size) return std::nullopt;
  const Place place{x, y};
  for (int row = 0; row < field.height; ++row)
    std::copy_n(&field.pixels[size_t(row) * field.width], field.width, &pixels[size_t(y + row) * size + x]);
  x += field.width + 1;
  rowHeight = std::max(rowHeight, field.height);
  firstChanged = std::min(firstChanged, y);
  endChanged = std::max(endChanged, y + field.height);
  return place;
}

std::pair<int, int> GlyphPage::TakeChangedRows() {
  const std::pair rows{firstChanged, endChanged};
  firstChanged = size, endChanged = 0;
  return rows;
}
