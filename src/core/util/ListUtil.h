#pragma once
#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Object.h"

/// Random choices from lists. An empty list gives a default value and the index -1.
struct ListUtil {
  template <class T>
  static T GetRandomElement(const std::vector<T>& objects, Random& random, int* index = nullptr) {
    const int chosen = objects.empty() ? -1 : random.Whole(0, int(objects.size()));
    if (index) *index = chosen;
    return chosen < 0 ? T() : objects[chosen];
  }

  /// With one weight an object. The first object also stands in for a draw that none of them takes, whatever it weighs.
  template <class T>
  static T GetWeightedRandom(const std::vector<T>& objects, const std::vector<float>& weights, Random& random,
                             int* index = nullptr) {
    float draw = random.Between(0, std::accumulate(weights.begin(), weights.end(), 0.f));
    int chosen = objects.empty() ? -1 : 0;
    for (size_t i = 0; i < std::min(objects.size(), weights.size()); ++i) {
      if (draw < weights[i]) {
        chosen = int(i);
        break;
      }
      draw -= weights[i];
    }
    if (index) *index = chosen;
    return chosen < 0 ? T() : objects[chosen];
  }

  /// All objects in random order, heavier ones rather in front. Both lists end empty.
  template <class T>
  static std::vector<T> GetWeightedShuffle(std::vector<T>& objects, std::vector<float>& weights, Random& random) {
    std::vector<T> shuffled;
    while (!objects.empty()) {
      shuffled.push_back(GetWeightedRandom(objects, weights, random));
      const auto place = std::ranges::find(objects, shuffled.back()) - objects.begin();
      objects.erase(objects.begin() + place);
      if (size_t(place) < weights.size()) weights.erase(weights.begin() + place);
    }
    weights.clear();
    return shuffled;
  }

  /// Puts the list into random order. With a cutoff above 0, only so many are left.
  template <class T>
  static void ShuffleList(std::vector<T>& objects, Random& random, int cutoff = 0) {
    const size_t wanted = cutoff > 0 ? std::min(size_t(cutoff), objects.size()) : objects.size();
    for (size_t i = 0; i < wanted; ++i) std::swap(objects[i], objects[random.Whole(int(i), int(objects.size()))]);
    objects.resize(wanted);
  }

  static void DeleteAndClearListElements(std::vector<Ref<Object>>& listToClear) {
    for (const Ref<Object>& object : listToClear)
      if (object) object->Remove();
    listToClear.clear();
  }
};
