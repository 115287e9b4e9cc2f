#pragma once
#include <map>
#include <set>
#include <string>

/// Finds banned words in what the player types, also when blanks or signs stand between their letters. Of the words
/// that begin at one place the shortest counts, but one of several letters goes before a single one.
class IllegalWordDetection {
 public:
  /// With the list that ships: each character of a banned word becomes `mask`.
  static std::string Filter(const std::string& text, char mask = '*');

  /// The words of a list are separated by commas, in western or eastern form. Nothing is trimmed.
  explicit IllegalWordDetection(const std::string& list);

  /// The lengths of all banned stretches by their starts, in characters.
  std::map<size_t, size_t> DetectIllegalWords(const std::string& text) const;
  std::string Masked(const std::string& text, char mask) const;

 private:
  size_t LengthOfWordAt(const std::u32string& text, size_t start) const;

  std::set<std::u32string> wordsSet;
};
