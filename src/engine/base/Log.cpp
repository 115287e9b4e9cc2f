/*
 * Hands each line to the listener first, even while the log is off, then stores it and prints it
 * if wanted.
 */
#include "engine/base/Log.h"

#include <algorithm>
#include <cstdio>

static constexpr size_t mostLines = 10'000;

void Log::Add(Level level, std::string_view text) {
  if (listener) listener({level, std::string(text)});
  if (!isOn) return;
  // Drops the oldest line once 10,000 are kept.
  if (lines.size() == mostLines) lines.pop_front();
  lines.push_back({level, std::string(text)});
  // Indexed by Level, so the order must match that enumeration.
  static constexpr const char* names[] = {"", "Warning: ", "Error: "};
  if (isPrinted) std::fprintf(stderr, "%s%s\n", names[int(level)], lines.back().text.c_str());
}

bool Log::Has(std::string_view words) {
  return std::ranges::any_of(lines, [&](const Line& line) { return line.text.find(words) != line.text.npos; });
}
