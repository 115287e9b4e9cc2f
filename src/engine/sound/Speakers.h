#pragma once
#include <cstdint>
#include <functional>

/// The machine's sound card. From a thread of its own it asks for more, again and again.
class Speakers {
 public:
  /// `fill` puts so many samples of left and right in turn.
  Speakers(int rate, std::function<void(float* into, int samples)> fill);
  ~Speakers();
  Speakers(const Speakers&) = delete;

  /// False when there is none.
  bool IsOpen() const { return device != 0; }

 private:
  const std::function<void(float*, int)> fill;
  uint32_t device = 0;
};
