#pragma once
#include <cstdint>

/// A source of chance that gives the same draws for the same seed, on every machine.
class Random {
 public:
  explicit Random(uint64_t seed = 1) : state(seed) {}

  /// From `low` to `high`, both included.
  float Between(float low, float high) { return low + (high - low) * Fraction(); }

  /// From 0 to 1, both included.
  float Fraction() { return float(Next() >> 40) / float((1 << 24) - 1); }

  /// A whole number from `low` up to, but without, `above`; `low` when there is none.
  int Whole(int low, int above) {
    const int64_t count = int64_t(above) - low;
    return count > 0 ? int(low + int64_t((Next() >> 32) * uint64_t(count) >> 32)) : low;
  }

  /// True in `chance` of all cases.
  bool Chance(float chance) { return float(Next() >> 40) < chance * float(1 << 24); }

  /// 64 random bits, by the generator SplitMix64.
  uint64_t Next() {
    uint64_t bits = state += 0x9e3779b97f4a7c15;
    bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
    return bits ^ (bits >> 31);
  }

 private:
  uint64_t state;
};
