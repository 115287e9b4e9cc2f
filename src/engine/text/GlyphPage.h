#pragma once
#include "engine/drawing/gl/Texture.h"
#include "engine/text/DistanceField.h"

/// A large texture that is filled with distance fields, row by row.
class GlyphPage {
 public:
  static constexpr int size = 2048;  // about 1,500 Chinese characters; every device can hold it

  /// Copies a field in and answers where it is, in shares of the texture. Nothing when the page is full.
  std::optional<Rect> Add(const DistanceField& field);

  const Texture* Mask() const { return mask.get(); }

 private:
  std::shared_ptr<Texture> mask = Texture::Mask(size, size);
  int x = 1, y = 1, rowHeight = 0;  // the next free place; a free pixel stays around each field
};
