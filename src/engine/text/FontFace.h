#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/text/DistanceField.h"

/// One letter shape in a row of them. Lengths are in ems, the height of the font.
struct ShapedGlyph {
  uint32_t glyph;
  uint32_t start;  // of its character in the text
  Vector2 offset;
  float advance;  // from this one's pen place to the next one's
  bool runsLeft;  // the next character stands to the left of it
};

/// A font file.
class FontFace {
 public:
  /// How high an em is drawn in a distance field, in pixels.
  static constexpr int pixelsPerEm = 40;

  /// By its place among the resources, "fonts/Round.ttf"; null when it is missing or damaged, which is logged.
  /// `thicken` makes all strokes that much wider on each side, in ems, and their ends rounder.
  static std::unique_ptr<FontFace> Load(const std::string& file, float thicken);
  ~FontFace();

  bool Has(char32_t character) const;

  /// Finds the letter shapes for a part of a text. `language` is a tag like "ja": the same character differs between
  /// languages.
  void Shape(std::string_view text, size_t from, size_t to, const std::string& language,
             std::vector<ShapedGlyph>& into) const;

  /// With the pen place at 0, 0. Empty for a blank.
  DistanceField Draw(uint32_t glyph) const;

 private:
  struct Handles;  // of the font libraries
  FontFace(std::unique_ptr<Handles> handles, float thicken);

  std::unique_ptr<Handles> handles;
  float thicken;
};
