#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/Key.h"

/// The words of a line of a script, taken one by one. Taking one that is not there, or not of that kind, throws.
class Words {
 public:
  explicit Words(const std::string& line);

  size_t Left() const { return words.size(); }
  const std::string& Peek() const { return words.at(0); }
  std::string Next();
  /// Takes that word if it comes next.
  bool Skip(const std::string& word);
  float NextNumber();
  Key NextKey();

 private:
  std::deque<std::string> words;
};

std::optional<float> NumberIn(const std::string& text);

struct ScriptLine {
  std::string origin;  // "Fetch.txt:12"
  std::string text;
};

/// The commands of a script in the order in which they are done, with "repeat" and "include" written out. Those that
/// cannot be stay as they are, and make no sense to who reads them.
std::vector<ScriptLine> LinesOf(const std::string& text, const std::string& name);
/// Nothing when there is no such file.
std::optional<std::string> ReadScript(const std::string& path);
