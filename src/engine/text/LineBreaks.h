#pragma once

/// Whether a line may end between two neighbouring characters. Chinese and Japanese break nearly everywhere, but never
/// before closing marks or after opening ones; other languages break after blanks and hyphens.
bool MayBreakBetween(char32_t before, char32_t after);

inline bool IsBlank(char32_t character) {
  return character == U' ' || character == U'\t' || character == U'\u3000';
}
