#pragma once
#include <vector>

#include "engine/base/Fields.h"

/// A smooth line through keys of time and value. In data: { "keys": [[0, 0], [0.5, 0.8], [1, 1]] }.
struct Curve {
  struct Key {
    float time = 0, value = 0;
    FIELDS(time, value)

    bool operator==(const Key&) const = default;
  };

  std::vector<Key> keys;  // by rising time
  bool loops = false;     // starts over after the last key; otherwise it keeps the last key's value
  FIELDS(keys, loops)

  /// Adds a key at its place in time.
  void Add(Key key);

  /// The value at a time; 0 without keys.
  float At(float time) const;

  /// The time of the last key.
  float Length() const { return keys.empty() ? 0 : keys.back().time; }

 private:
  float Slope(size_t key) const;
};
