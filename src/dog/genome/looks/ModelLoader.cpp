/*
 * Finds the model for a chosen type of tail, ear, nose, horn or wing in the loader's lists. The
 * five getters share one search, to which they pass the members to compare and to return.
 */
#include "dog/genome/looks/ModelLoader.h"

#include <ranges>

COMPONENT(ModelLoader)

static Template Last(const auto& list, auto typeOf, auto type, auto modelOf) {
  // Searches from the back, so of two entries for one type the later wins.
  for (const auto& entry : list | std::views::reverse)
    if (entry.*typeOf == type) return entry.*modelOf;
  // DogLooks tests for this empty template and then adds no part.
  return {};
}

Template ModelLoader::GetTailForType(TailType type) const {
  return Last(tailModelInfo, &TailModelMap::tailType, type, &TailModelMap::tailModel);
}
Template ModelLoader::GetEarForType(EarType type) const {
  return Last(earModelInfo, &EarModelMap::earType, type, &EarModelMap::earModel);
}
Template ModelLoader::GetNoseForType(NoseType type) const {
  return Last(noseModelInfo, &NoseModelMap::noseType, type, &NoseModelMap::noseModel);
}
Template ModelLoader::GetHornForType(HornType type) const {
  return Last(hornModelInfo, &HornModelMap::hornType, type, &HornModelMap::hornModel);
}
Template ModelLoader::GetWingForType(WingType type) const {
  return Last(wingModelInfo, &WingModelMap::wingType, type, &WingModelMap::wingModel);
}
