#pragma once
#include <string>
#include <string_view>

// Texts are kept as UTF-8. These step through their characters.

/// The character that begins at `at`, which moves behind it. Damaged bytes read as the replacement character.
inline char32_t NextCharacter(std::string_view text, size_t& at) {
  const auto first = uint8_t(text[at++]);
  if (first < 0x80) return first;
  const int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : 1;
  char32_t character = first & (0x3f >> more);
  for (int i = 0; i < more; ++i, ++at) {
    if (first < 0xc0 || at == text.size() || (uint8_t(text[at]) & 0xc0) != 0x80) return U'\ufffd';
    character = character << 6 | (uint8_t(text[at]) & 0x3f);
  }
  return character;
}

inline bool StartsCharacter(char byte) {
  return (uint8_t(byte) & 0xc0) != 0x80;
}

/// Where the character before `at` begins, and where the one at `at` ends.
inline size_t CharacterBefore(std::string_view text, size_t at) {
  while (at > 0 && !StartsCharacter(text[--at])) {
  }
  return at;
}
inline size_t CharacterAfter(std::string_view text, size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && !StartsCharacter(text[at])) ++at;
  return at;
}

inline size_t CountCharacters(std::string_view text) {
  size_t count = 0;
  for (const char byte : text) count += StartsCharacter(byte);
  return count;
}
