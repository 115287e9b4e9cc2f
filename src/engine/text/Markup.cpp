/*
 * Cuts a text into spans that skip the marks, each with the scale and colour of the innermost
 * marks open around it. The open colours and sizes lie on two separate stacks, so a closing mark
 * brings back what was set before it.
 */
#include "engine/text/Markup.h"

#include <charconv>

static std::optional<Color> ReadColor(std::string_view digits) {
  if (digits.empty() || digits[0] != '#') return std::nullopt;
  digits.remove_prefix(1);
  // "#f80" has one digit a channel, read as 15/15, 8/15 and 0/15; six or eight digits make two a
  // channel. Without a fourth channel alpha stays 1.
  const size_t each = digits.size() < 6 ? 1 : 2;
  if (digits.size() != 3 * each && digits.size() != 4 * each) return std::nullopt;
  float values[4] = {0, 0, 0, 1};
  for (size_t i = 0; i < digits.size() / each; ++i) {
    int value = 0;
    const char *from = digits.data() + i * each, *to = from + each;
    if (std::from_chars(from, to, value, 16).ptr != to) return std::nullopt;
    values[i] = float(value) / (each == 1 ? 15.f : 255.f);
  }
  return Color{values[0], values[1], values[2], values[3]};
}

std::vector<TextSpan> ReadMarkup(std::string_view text) {
  std::vector<TextSpan> spans;
  std::vector<Color> colors;
  std::vector<float> scales;
  const auto Begin = [&](size_t at) {
    // Keeps the end that was set before a mark: "a<size=2>b" gives the spans 0 to 1 and 9 to 10.
    if (!spans.empty()) spans.back().to = std::min(spans.back().to, at);
    spans.push_back({at, text.size(), scales.empty() ? 1 : scales.back(),
                     colors.empty() ? std::nullopt : std::optional(colors.back())});
  };
  Begin(0);
  for (size_t open = text.find('<'); open != text.npos; open = text.find('<', open + 1)) {
    const size_t close = text.find('>', open);
    if (close == text.npos) break;
    const std::string_view mark = text.substr(open + 1, close - open - 1);
    if (mark.starts_with("color=")) {
      const std::optional<Color> color = ReadColor(mark.substr(6));
      if (!color) continue;
      colors.push_back(*color);
    } else if (mark.starts_with("size=")) {
      float scale = 0;
      std::from_chars(mark.data() + 5, mark.data() + mark.size(), scale);
      // A size that cannot be read leaves 0 and is refused here, and so is NaN, for which both
      // comparisons are false.
      if (!(scale > 0 && scale < 100)) continue;
      scales.push_back(scale);
    } else if (mark == "/color" && !colors.empty()) {
      colors.pop_back();
    } else if (mark == "/size" && !scales.empty()) {
      scales.pop_back();
    } else {
      continue;
    }
    spans.back().to = open;
    Begin(close + 1);
  }
  return spans;
}
