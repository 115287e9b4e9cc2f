#pragma once

/// Whether a line may end between two neighbouring characters. Chinese and Japanese break nearly everywhere, but never
/// before closing marks or after opening ones; other languages break after blanks and hyphens.
bool MayBreakBetween(char32_t before, char32_t after);

/// Whether a line better ends after that character than in the middle of a Chinese or Japanese phrase.
bool EndsPhrase(char32_t character);

inline bool IsBlank(char32_t character) {
  return character == U' ' || character == U'\t' || character == U'\u3000';
}
