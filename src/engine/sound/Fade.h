#pragma once
#include <algorithm>

/// A factor on its way to another value, at even speed.
struct Fade {
  float value = 1, target = 1;
  float speed = 0;  // a second

  void To(float wanted, float seconds) {
    target = wanted;
    if (seconds > 0) speed = std::abs(target - value) / seconds;
    else value = target;
  }
  void Advance(float seconds) {
    const float way = speed * seconds;
    value = std::clamp(target, value - way, value + way);
  }
};
