#pragma once
#include <optional>
#include <string>

#include "engine/base/Geometry.h"

/// The colours that data and code know by name: those of "interface/Colors".
struct Palette {
  /// "ink", "#5c384d", or either with an opacity: "ink 0.3". Nothing for any other text.
  static std::optional<Color> Find(const std::string& text);
  /// The same, where an unknown name is an error.
  static Color Named(const std::string& text);
};
