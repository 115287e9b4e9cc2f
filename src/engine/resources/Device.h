#pragma once
#include <string>

/// What the machine tells about itself and its owner.
class Device {
 public:
  /// The owner's language and, after a dash, his country or script, as in "zh-TW" or "fr"; empty when unknown.
  static std::string Language();

  /// Whether it is connected to a network. Whether the wanted server answers is another question.
  static bool IsOnline();
};
