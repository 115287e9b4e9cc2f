/*
 * Packs distance fields into one texture from left to right, in rows as high as their tallest
 * field, and answers where each landed.
 */
#include "engine/text/GlyphPage.h"

#include <algorithm>

std::optional<Rect> GlyphPage::Add(const DistanceField& field) {
  if (x + field.width + 1 > size) {
    x = 1;
    y += rowHeight + 1;
    rowHeight = 0;
  }
  // The width counts here too: a field wider than a whole row fits nowhere.
  if (x + field.width + 1 > size || y + field.height + 1 > size) return std::nullopt;
  mask->WriteMask(x, y, field.width, field.height, field.pixels.data());
  const Vector2 low{float(x), float(y)}, high{float(x + field.width), float(y + field.height)};
  x += field.width + 1;
  rowHeight = std::max(rowHeight, field.height);
  return Rect{low * (1.f / size), high * (1.f / size)};
}
