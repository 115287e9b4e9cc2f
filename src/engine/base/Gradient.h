#pragma once
#include "engine/base/Geometry.h"

/// Colours along a line, blended between its keys. Before the first and past the last key that key's colour goes on.
/// In data: { "keys": [[0, [1, 1, 1, 1]], [1, [1, 1, 1, 0]]] }.
struct Gradient {
  struct Key {
    float time = 0;
    Color color;
    FIELDS(time, color)
  };
  std::vector<Key> keys;  // by rising time
  FIELDS(keys)

  /// The colour at a time; white without keys.
  Color At(float time) const {
    if (keys.empty()) return {};
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().color;
    const Key& before = next[-1];
    return next == keys.end() ? before.color
                              : Mix(before.color, next->color, (time - before.time) / (next->time - before.time));
  }
};
