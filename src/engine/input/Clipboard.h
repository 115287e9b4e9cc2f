#pragma once
#include <string>

/// The text that the player copied last, in whatever program.
class Clipboard {
 public:
  static std::string Text();
  static void SetText(const std::string& text);
};
