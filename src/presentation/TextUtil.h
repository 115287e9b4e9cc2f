#pragma once
#include <string>

#include "engine/text/Characters.h"

struct TextUtil {
  /// A name that is not known yet: "??? ????". Only blanks stay.
  static std::string GetHiddenString(const std::string& text) {
    std::string hidden;
    for (size_t at = 0; at < text.size();) hidden += NextCharacter(text, at) == U' ' ? ' ' : '?';
    return hidden;
  }
};
