#pragma once
#include <string>
#include <vector>

#include "dog/genome/GeneticProperty.h"
#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "gut_garden/flora/GutFloraMutationEffect.h"

enum class Rarity { COMMON, UNCOMMON, RARE, ULTRA_RARE };

/// A way in which a species of gut flora can change the dog that it lives in.
struct GutFloraMutationEffectInfo {
  GutFloraMutationEffect effect{};
  Rarity rarity{};
  FIELDS(effect, rarity)

  /// Whether it acts this time.
  bool RarityCheck(Random& random) const {
    constexpr float thresholds[] = {0.5f, 0.85f, 0.95f, 0.98f};
    return random.Fraction() >= thresholds[int(rarity)];
  }
};

/// What came of one effect when a dog grew one stage older.
struct FloraMutationInfo {
  GutFloraMutationEffect effect{};
  int totalFloraCount = 0;               // a boosted one counts twice
  std::vector<std::string> uniqueFlora;  // the species that carry it, in the order met
  std::vector<GeneticProperty> changedProperties;
};
