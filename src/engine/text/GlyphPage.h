#pragma once
#include <optional>

#include "engine/text/DistanceField.h"

/// A large picture that is filled with distance fields, row by row.
class GlyphPage {
 public:
  static constexpr int size = 2048;  // about 1,500 Chinese characters; every device can hold it

  struct Place {
    int x, y;
  };
  /// Copies a field in, with a free pixel around it. Nothing when the page is full.
  std::optional<Place> Add(const DistanceField& field);

  const std::vector<uint8_t>& Pixels() const { return pixels; }

  /// The rows that changed since this was last asked: from the first up to, but without, the second.
  std::pair<int, int> TakeChangedRows();

 private:
  std::vector<uint8_t> pixels = std::vector<uint8_t>(size_t(size) * size);
  int x = 1, y = 1, rowHeight = 0;
  int firstChanged = size, endChanged = 0;
};
