#pragma once
#include <array>
#include <cstdint>

/// Knuth's subtractive generator. The looks of stored dogs depend on its exact sequence, so nothing here may change.
class SeededRandom {
 public:
  explicit SeededRandom(int32_t seed) {
    int32_t previous = 161803398 - (seed < 0 ? -seed : seed), next = 1;
    values[55] = previous;
    for (int i = 1; i < 55; ++i) {
      const int place = 21 * i % 55;
      values[place] = next;
      next = Wrap(previous - next);
      previous = values[place];
    }
    for (int round = 0; round < 4; ++round)
      for (int i = 1; i < 56; ++i) values[i] = Wrap(int32_t(uint32_t(values[i]) - uint32_t(values[1 + (i + 30) % 55])));
  }

  /// From `low` up to, but without, `above`.
  int Draw(int low, int above) { return low + int(Sample() * (double(above) - low)); }

 private:
  static constexpr int32_t most = 2147483647;
  static int32_t Wrap(int32_t value) { return value < 0 ? value + most : value; }

  double Sample() {
    if (++first > 55) first = 1;
    if (++second > 55) second = 1;
    int32_t value = values[first] - values[second];
    if (value == most) --value;
    values[first] = Wrap(value);
    return values[first] * (1.0 / most);
  }

  std::array<int32_t, 56> values{};  // the first one is never used
  int first = 0, second = 21;
};
