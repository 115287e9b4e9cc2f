/*
 * Reads recipes from a text file word by word and works out how a setting changes over time. The
 * parser keeps a current recipe, a current group of settings and a current setting, and each
 * number goes into the contour that these lead to. Get then hands out contours that At can
 * evaluate.
 */
#include "Recipe.h"

#include <cstdio>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

static const std::set<std::string> knownSettings = {
    "alternates", "at",   "breath", "drive",  "f1",       "f2",    "gain",  "high",  "level", "loop",
    "loudness",   "low",  "over",   "pace",   "partials", "pitch", "rate",  "rest",  "room",  "rough",
    "scatter",    "soft", "spoken", "spread", "throat",   "times", "width", "wobble"};

// Outside the points the nearest value holds. Points must exist and be in order of time; of
// several at the same time the last wins, so the division below never meets a difference of 0.
float Contour::At(float time) const {
  size_t next = 0;
  while (next < points.size() && points[next].time <= time) ++next;
  if (next == 0) return points.front().value;
  if (next == points.size()) return points.back().value;
  const Point &a = points[next - 1], &b = points[next];
  const float way = (time - a.time) / (b.time - a.time);
  // Eases in and out: halfway from 300 to 520, way is 0.5 and the result 410.
  return a.value + (b.value - a.value) * way * way * (3 - 2 * way);
}

// A name written without numbers has an empty contour and counts as missing, so the result has a
// point, as At needs.
Contour Settings::Get(const std::string& name, float otherwise) const {
  if (const auto found = find(name); found != end() && !found->second.IsEmpty()) return found->second;
  Contour unchanging;
  unchanging.Add(0, otherwise);
  return unchanging;
}

RecipeBook::RecipeBook(const std::string& path) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error("Cannot read " + path + ".");
  Recipe* recipe = nullptr;
  Settings* settings = nullptr;
  std::string setting;
  int number = 0;
  const auto Complain = [&](const std::string& what) {
    throw std::runtime_error(path + ":" + std::to_string(number) + ": " + what);
  };

  for (std::string line; std::getline(file, line);) {
    ++number;
    line = line.substr(0, line.find('#'));
    std::istringstream words(line);
    for (std::string word; words >> word;) {
      if (word == "speaker" || word == "sound") {
        recipe = &(word == "sound" ? sounds : speakers).emplace_back();
        if (word == "sound") words >> recipe->name;
        settings = &recipe->settings;
      } else if (!recipe) {
        Complain("a sound should begin with \"sound NAME\".");
      } else if (word == "voice" || word == "noise" || word == "tone") {
        recipe->layers.push_back({word, {}});
        settings = &recipe->layers.back().settings;
      } else if (std::isalpha(word[0])) {
        if (!knownSettings.contains(word)) Complain("there is no setting \"" + word + "\".");
        setting = word;
        (*settings)[setting];
      } else {
        float time = 0, value = 0;
        const bool isTimed = word.find(':') != word.npos;
        // For a plain number the format fills only value, and time stays 0.
        const int read = std::sscanf(word.c_str(), isTimed ? "%f:%f" : "%f", isTimed ? &time : &value, &value);
        if (read != (isTimed ? 2 : 1)) Complain("\"" + word + "\" is neither a number nor TIME:NUMBER.");
        (*settings)[setting].Add(time, value);
      }
    }
    // Added after the words are read, so that the line that opens a recipe is part of its own
    // text.
    if (recipe) recipe->text += line + "\n";
  }
}
