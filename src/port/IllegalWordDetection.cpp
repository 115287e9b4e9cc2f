/*
 * Searches text for the words of a list and masks them. Text is first turned into lower-case
 * characters, then each start is tried against the sorted word set, and the found spans are
 * counted in characters. Masked walks the original bytes in step with that count, so its result
 * keeps the case of what is not masked.
 */
#include "port/IllegalWordDetection.h"

#include "engine/resources/Resources.h"
#include "engine/text/Characters.h"

/// What may stand inside a banned word without breaking it: ranges, both ends included.
// clang-format off
static constexpr std::pair<char32_t, char32_t> skipList[] = {
    {0x09, 0x0A}, {0x0D, 0x0D}, {0x20, 0x2B}, {0x2D, 0x2D}, {0x3A, 0x3B}, {0x3D, 0x3D}, {0x40, 0x40}, {0x5E, 0x5F},
    {0x7B, 0x7E}, {0xA4, 0xA4}, {0xA7, 0xA8}, {0xB0, 0xB1}, {0xB7, 0xB7}, {0xD7, 0xD7}, {0xF7, 0xF7}, {0x2C9, 0x2C9},
    {0x391, 0x3A1}, {0x3A3, 0x3A9}, {0x3B1, 0x3C1}, {0x3C3, 0x3C9}, {0x2014, 0x2016}, {0x2018, 0x2019},
    {0x201C, 0x201D}, {0x2026, 0x2026}, {0x2030, 0x2030}, {0x203B, 0x203B}, {0x20AC, 0x20AC}, {0x2103, 0x2103},
    {0x2116, 0x2116}, {0x2160, 0x216B}, {0x2190, 0x2193}, {0x2208, 0x2208}, {0x220F, 0x220F}, {0x2211, 0x2211},
    {0x221A, 0x221A}, {0x221D, 0x221E}, {0x2220, 0x2220}, {0x2225, 0x2225}, {0x2227, 0x222B}, {0x222E, 0x222E},
    {0x2234, 0x2237}, {0x223D, 0x223D}, {0x2248, 0x2248}, {0x224C, 0x224C}, {0x2260, 0x2261}, {0x2264, 0x2265},
    {0x226E, 0x226F}, {0x2299, 0x2299}, {0x22A5, 0x22A5}, {0x2312, 0x2312}, {0x2460, 0x2469}, {0x2474, 0x249B},
    {0x2500, 0x250E}, {0x2510, 0x254B}, {0x25A0, 0x25A1}, {0x25B2, 0x25B3}, {0x25C6, 0x25C7}, {0x25CB, 0x25CB},
    {0x25CE, 0x25CF}, {0x2605, 0x2606}, {0x2640, 0x2640}, {0x2642, 0x2642}, {0x3001, 0x3003}, {0x3005, 0x3005},
    {0x3008, 0x3011}, {0x3013, 0x3017}, {0x3220, 0x3229}, {0xFE3F, 0xFE3F}, {0xFF01, 0xFF03}, {0xFF06, 0xFF09},
    {0xFF0B, 0xFF0F}, {0xFF1A, 0xFF20}, {0xFF3B, 0xFF3D}, {0xFF3F, 0xFF40}, {0xFF5B, 0xFF5E}, {0xFFE3, 0xFFE3}};
// clang-format on

static bool IsSkipped(char32_t c) {
  return std::ranges::any_of(skipList, [c](const auto& range) { return c >= range.first && c <= range.second; });
}

// Only A to Z are lowered. Each character yields exactly one, which keeps the indices equal to
// those that Masked counts.
static std::u32string OriginalToLower(const std::string& text) {
  std::u32string characters;
  for (size_t at = 0; at < text.size();) {
    const char32_t c = NextCharacter(text, at);
    characters += c >= 'A' && c <= 'Z' ? c + ('a' - 'A') : c;
  }
  return characters;
}

IllegalWordDetection::IllegalWordDetection(const std::string& list) {
  std::u32string word;
  // The added comma closes the last word; empty entries between separators are left out.
  for (const char32_t c : OriginalToLower(list + ",")) {
    if (c != U',' && c != U'，' && c != U'、') word += c;
    else if (!word.empty()) wordsSet.insert(std::exchange(word, {}));
  }
}

/// 0 when none begins there.
size_t IllegalWordDetection::LengthOfWordAt(const std::u32string& text, size_t start) const {
  std::u32string candidate(1, text[start]);
  // A banned single character is only the fallback, returned when no longer word matches.
  const size_t single = wordsSet.count(candidate);
  for (size_t at = start + 1; at < text.size(); ++at) {
    // Skipped signs do not enter the candidate but count in the length: for the word "bad", the
    // text "b a d" gives 5.
    if (IsSkipped(text[at])) continue;
    candidate += text[at];
    const auto next = wordsSet.lower_bound(candidate);
    // In sorted order, words with this beginning start at lower_bound. If the one found there does
    // not begin so, none does, and reading on is useless.
    if (next == wordsSet.end() || !next->starts_with(candidate)) break;
    if (*next == candidate) return at + 1 - start;
  }
  return single;
}

std::map<size_t, size_t> IllegalWordDetection::DetectIllegalWords(const std::string& text) const {
  const std::u32string characters = OriginalToLower(text);
  std::map<size_t, size_t> spans;
  for (size_t at = 0; at < characters.size();) {
    const size_t length = LengthOfWordAt(characters, at);
    if (length) spans[at] = length;
    // Goes on behind a found word, so spans never overlap, and by one character otherwise.
    at += std::max<size_t>(length, 1);
  }
  return spans;
}

std::string IllegalWordDetection::Masked(const std::string& text, char mask) const {
  const std::map<size_t, size_t> spans = DetectIllegalWords(text);
  std::string masked;
  // Here at counts bytes, while index and maskedUntil count characters.
  for (size_t at = 0, index = 0, maskedUntil = 0; at < text.size(); ++index) {
    const size_t from = at;
    NextCharacter(text, at);
    if (const auto span = spans.find(index); span != spans.end()) maskedUntil = index + span->second;
    // One mask stands for one character, however many bytes it had, and signs inside the word are
    // masked too: "b a d!" becomes "*****!".
    if (index < maskedUntil) masked += mask;
    else masked.append(text, from, at - from);
  }
  return masked;
}

std::string IllegalWordDetection::Filter(const std::string& text, char mask) {
  // The list is read once, at the first call.
  static const IllegalWordDetection shipped(Resources::ReadFile("BadKeywords.txt").value_or(""));
  return shipped.Masked(text, mask);
}
