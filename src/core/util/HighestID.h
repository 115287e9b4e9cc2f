#pragma once
#include <cstdint>

/// No counter of ids gets that far. What is higher comes from a damaged record and must not bring a counter to its end.
inline constexpr uint64_t highestID = uint64_t(1) << 62;
