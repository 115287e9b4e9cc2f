/*
 * Splits a script into lines and a line into words. LinesOf writes out includes and repeats
 * beforehand, so PlayScript gets a flat list in which each line still knows the file and number it
 * came from. Words are taken from the front, and a missing or unfit one throws, which ends the
 * reading with an error that names the line.
 */
#include "app/developer/ScriptText.h"

#include <charconv>
#include <filesystem>
#include <fstream>
#include <iomanip>
#include <sstream>

#include "engine/base/Names.h"

Words::Words(const std::string& line) {
  std::istringstream rest(line);
  // Quotes hold a word with spaces together, and # starts a comment only where a word would begin:
  // click "Big Button" # go gives two words, while Button#2 stays whole.
  for (std::string word; (rest >> std::ws).peek() != '#' && rest >> std::quoted(word);) words.push_back(word);
}

std::string Words::Next() {
  const std::string word = words.at(0);
  words.pop_front();
  return word;
}

bool Words::Skip(const std::string& word) {
  if (words.empty() || words.front() != word) return false;
  words.pop_front();
  return true;
}

float Words::NextNumber() {
  return NumberIn(Next()).value();
}

Key Words::NextKey() {
  return ValueOf<Key>(Next()).value();
}

std::optional<float> NumberIn(const std::string& text) {
  float number;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // The number must fill the word: "12px" is none, nor is an empty word, nor "+5", as from_chars
  // takes no plus sign.
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

std::optional<std::string> ReadScript(const std::string& path) {
  std::ifstream file(path);
  if (!file) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(file), {});
}

static void AddLines(std::vector<ScriptLine>& lines, const std::string& text, const std::string& name, int depth) {
  static constexpr int deepestInclude = 10;
  // Positions and not iterators, which push_back could make invalid. Each file has its own list,
  // so an "end" cannot close a repeat of another file.
  std::vector<size_t> repeats;  // where those stand that have not ended yet
  std::istringstream rest(text);
  int number = 0;
  for (std::string written; std::getline(rest, written);) {
    const ScriptLine line{name + ":" + std::to_string(++number), written};
    Words words(written);
    if (!words.Left()) continue;
    const std::string command = words.Next();
    // The depth keeps a script that includes itself from going on forever. At the limit the line
    // is kept as written.
    if (command == "include" && words.Left() == 1 && depth < deepestInclude) {
      const std::string path = std::filesystem::path(name).parent_path() / words.Next();
      if (const std::optional<std::string> other = ReadScript(path)) AddLines(lines, *other, path, depth + 1);
      else lines.push_back(line);
    } else if (command == "end" && !repeats.empty()) {
      const auto head = lines.begin() + std::ptrdiff_t(repeats.back());
      repeats.pop_back();
      Words told(head->text);
      told.Next();
      // Copied before the erase removes it together with its head. After "repeat 3", "tap A",
      // "end", three lines "tap A" remain; 0 leaves none. An inner repeat ends first, so its
      // copies are already part of the outer body.
      const std::vector<ScriptLine> body(head + 1, lines.end());
      lines.erase(head, lines.end());
      for (int left = int(told.NextNumber()); left > 0; --left) lines.insert(lines.end(), body.begin(), body.end());
    } else {
      if (command == "repeat" && words.Left() == 1 && NumberIn(words.Peek())) repeats.push_back(lines.size());
      lines.push_back(line);
    }
  }
}

std::vector<ScriptLine> LinesOf(const std::string& text, const std::string& name) {
  std::vector<ScriptLine> lines;
  AddLines(lines, text, name, 0);
  return lines;
}
