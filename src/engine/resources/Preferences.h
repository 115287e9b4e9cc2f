#pragma once
#include <string>

/// The player's settings on this device, by name. They are on the disk as soon as they are set.
class Preferences {
 public:
  // What was never set, or set as another kind of value, is the given default.
  static int Whole(const std::string& name, int byDefault = 0);
  static float Number(const std::string& name, float byDefault = 0);
  static std::string Text(const std::string& name, const std::string& byDefault = "");

  static void Set(const std::string& name, int value);
  static void Set(const std::string& name, float value);
  static void Set(const std::string& name, const std::string& value);
  static void Forget(const std::string& name);
};
