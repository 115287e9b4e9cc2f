/*
 * Sets what has been found out about a species against what has been looked at, and against all
 * that the catalogue holds for it.
 */
#include "gut_garden/flora/FloraUnlockInfo.h"

bool FloraUnlockInfo::IsNew(const std::string& food) const {
  return IsDiscovered(food) && !std::ranges::count(recognizedFoodListDiscoveries, food);
}

bool FloraUnlockInfo::IsNew(GutFloraMutationEffect effect) const {
  return IsDiscovered(effect) && !std::ranges::count(recognizedFloraEffectDiscoveries, effect);
}

bool FloraUnlockInfo::HasUnrecognizedInfo() const {
  const auto IsNews = [this](const auto& discovery) { return IsNew(discovery); };
  return floraDiscovered && (!floraDiscoveryRecognized || std::ranges::any_of(foodListDiscoveries, IsNews) ||
                             std::ranges::any_of(floraEffectDiscoveries, IsNews));
}

float FloraUnlockInfo::GetUnlockPercentage() const {
  if (!floraDiscovered) return 0;
  // The 1 is the species itself. With 2 effects and 3 foods to find, knowing one of each gives 3 /
  // 6 = 0.5.
  return float(1 + floraEffectDiscoveries.size() + foodListDiscoveries.size()) /
         float(1 + species->mutationEffects.size() + foodList.size());
}
