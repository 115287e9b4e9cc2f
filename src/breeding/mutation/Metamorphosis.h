#pragma once
#include "breeding/mutation/DogFeatures.h"
#include "dog/mind/brain/DogAge.h"
#include "gut_garden/flora/FloraMutation.h"

/// What a cocoon has done to a dog.
struct Metamorphosis {
  /// Makes the record one stage older, unless it is grown up, and lets its gut flora and chance change its genome.
  /// `copy` is a body built from the record; it keeps its looks, but not its genome.
  static Metamorphosis Undergo(SaveableDog& record, Object& copy);

  bool AgedToAdult() const { return oldAge != newAge && newAge == DogAge::ADULT; }

  DogAge oldAge = DogAge::ADULT, newAge = DogAge::ADULT;
  DogFeatures before;
  std::vector<FloraMutationInfo> floraMapping;
};
