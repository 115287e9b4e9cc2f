#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

/// A part of a text that looks the same throughout.
struct TextSpan {
  size_t from, to;
  float scale = 1;  // of the font's height
  std::optional<Color> color = {};
};

/// Takes a text's marks apart: "<color=#f80>...</color>", with 3, 4, 6 or 8 digits, and "<size=1.5>...</size>". They
/// may be nested. What is no such mark stays text.
std::vector<TextSpan> ReadMarkup(std::string_view text);
