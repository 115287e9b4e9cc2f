#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Random.h"

/// How the gait trainer breeds the next generation from the scores of this one.
struct GaitBreeding {
  float crossoverRate = 0.7f;   // of a child; otherwise it is a copy of its first parent
  float mutationRate = 0.001f;  // of each bit

  /// One child for each parent. The scores must not be negative.
  std::vector<std::string> Breed(const std::vector<std::string>& genomes, const std::vector<float>& scores,
                                 Random& random) const;
  std::string Child(const std::string& a, const std::string& b, Random& random) const;

  /// The better its score, the likelier one is chosen. The first counts only when there is no other.
  static size_t GetWeightedRandomDog(const std::vector<float>& scores, std::optional<size_t> avoid, Random& random);
};
