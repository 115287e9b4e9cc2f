#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// What a developer asks the program for.
struct Options {
  std::string scene;
  uint64_t seed = 0;  // 0 for a different game each time
  float seconds = 0;  // of game time, after which the program ends; 0 for no end
  int width = 1280, height = 720;
  std::string picture;  // where to save the last frame
  bool isPhone = false;
  std::string script;
  std::string files;  // the folder for saved games and settings; empty for a fresh one that vanishes afterwards
  int restarts = 0;   // that the script has asked for so far
  std::vector<std::string> words;  // as they were given

  /// Whether to play without a display, as fast as the machine can.
  bool IsQuick() const { return seconds > 0 || !picture.empty() || !script.empty(); }

  /// Explains itself and ends the program when the words make no sense.
  static Options Read(int count, char** words);
};
