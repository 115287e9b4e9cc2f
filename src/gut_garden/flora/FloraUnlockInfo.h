#pragma once
#include "gut_garden/flora/GutFloraResource.h"
#include "persistence/records/SaveFile.h"

/// All that there is to find out about one species, beside what the player has found out and looked at so far.
struct FloraUnlockInfo : SaveableFloraUnlock {
  const GutFloraResource* species = nullptr;
  std::vector<std::string> foodList;  // the paths of all foods that carry it

  bool IsDiscovered(const std::string& food) const { return std::ranges::count(foodListDiscoveries, food); }
  bool IsDiscovered(GutFloraMutationEffect effect) const { return std::ranges::count(floraEffectDiscoveries, effect); }
  /// Discovered, but not yet looked at in the field guide.
  bool IsNew(const std::string& food) const;
  bool IsNew(GutFloraMutationEffect effect) const;
  bool HasUnrecognizedInfo() const;

  /// From 0 to 1. The species itself, each food and each effect count alike.
  float GetUnlockPercentage() const;
};
