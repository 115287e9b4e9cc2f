// g++ calls a function wherever the code can branch. The fuzzers' driver wants counters instead.
#include <cstdint>

extern "C" void __sanitizer_cov_8bit_counters_init(uint8_t* begin, uint8_t* end);

static uint8_t counters[1 << 16];

/// Hidden, as the driver has one that only complains.
extern "C" [[gnu::visibility("hidden")]] void __sanitizer_cov_trace_pc() {
  static constexpr uint64_t scatter = 0x9e3779b97f4a7c15;
  ++counters[uint64_t(__builtin_return_address(0)) * scatter >> 48];
}

[[maybe_unused]] static const int told = (__sanitizer_cov_8bit_counters_init(counters, counters + sizeof counters), 0);

// It also tells of comparisons, for which the driver looks out, but for these.
extern "C" [[gnu::visibility("hidden")]] void __sanitizer_cov_trace_cmpf(float, float) {}
extern "C" [[gnu::visibility("hidden")]] void __sanitizer_cov_trace_cmpd(double, double) {}
