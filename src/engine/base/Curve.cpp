#include "engine/base/Curve.h"

#include <algorithm>
#include <cmath>

void Curve::Add(Key key) {
  keys.insert(std::ranges::upper_bound(keys, key.time, {}, &Key::time), key);
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  if (loops && time > Length() && Length() > 0) time = std::fmod(time, Length());
  if (!(time > keys.front().time)) return keys.front().value;
  if (time >= Length()) return keys.back().value;

  const size_t next = std::ranges::lower_bound(keys, time, {}, &Key::time) - keys.begin();
  const Key &a = keys[next - 1], &b = keys[next];
  const float width = b.time - a.time, u = (time - a.time) / width, u2 = u * u, u3 = u2 * u;
  return (2 * u3 - 3 * u2 + 1) * a.value + (u3 - 2 * u2 + u) * width * Slope(next - 1) +  //
         (3 * u2 - 2 * u3) * b.value + (u3 - u2) * width * Slope(next);
}

/// At a key the line runs as from the key before to the key after it; at either end, as to its only neighbour.
float Curve::Slope(size_t key) const {
  const Key& before = keys[key == 0 ? 0 : key - 1];
  const Key& after = keys[std::min(key + 1, keys.size() - 1)];
  return (after.value - before.value) / (after.time - before.time);
}
