#pragma once
#include <cstdint>
#include <optional>
#include <vector>

// Stand-in: the list of all dens, by their placed ids. There are none yet.
struct DogDenManager {
  static std::vector<uint64_t> GetAllDens() { return {}; }
  static std::optional<uint64_t> CanDogAccessAnyCompletedDen(uint64_t /*dogID*/) { return {}; }
};
