#include "engine/text/LineBreaks.h"

#include <string_view>

static constexpr std::u32string_view notFirst =
    U"!%),.:;?]}"
    U"¢°’”‰′″℃、。々〉》」』】〕〗〞〟ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶー・！％），．：；？］｝～…—·";
static constexpr std::u32string_view notLast = U"([{£¥‘“〈《「『【〔〖〝（［｛￡￥$＄";

/// Characters that stand alone like a word: ideographs, kana and their marks. Korean is written in words.
static bool IsWide(char32_t c) {
  return (c >= 0x2e80 && c <= 0xa4cf) || (c >= 0xf900 && c <= 0xfaff) || (c >= 0xfe30 && c <= 0xfe4f) ||
         (c >= 0xff00 && c <= 0xff60) || (c >= 0x20000 && c <= 0x3ffff);
}

bool MayBreakBetween(char32_t before, char32_t after) {
  if (IsBlank(after)) return false;  // blanks hang over the end of the line
  if (IsBlank(before)) return true;
  if (notFirst.find(after) != notFirst.npos || notLast.find(before) != notLast.npos) return false;
  return IsWide(before) || IsWide(after) || before == U'-' || before == U'\u00ad' || before == U'\u200b';
}

bool EndsPhrase(char32_t character) {
  static constexpr std::u32string_view marks = U"-\u00ad\u200b!),.:;?”’…—、。》」』】！），．：；？";
  return IsBlank(character) || marks.find(character) != marks.npos;
}
