#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Signal.h"

/// The game's texts by key, in the player's language. Each language is a data file, "languages/french.json", of texts
/// by exact key.
class Languages {
 public:
  /// In the current language; nothing when it has no such text. Ask again after a change of the language.
  static std::optional<std::string> Text(const std::string& key);

  /// All of the current language's texts in a row, so that their letters can be drawn beforehand.
  static std::string AllTexts();

  static const std::string& Current();
  /// A language that there is no file for is refused with an error.
  static void SetCurrent(const std::string& name);
  static inline Signal<> changed;

  static std::vector<std::string> Names();
};
