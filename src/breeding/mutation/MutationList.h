#pragma once
#include "breeding/mutation/DogFeatures.h"
#include "gut_garden/flora/FloraMutation.h"

/// One line of the mutation screen: a number that has moved, or a part of the body that has another colour.
struct Mutation {
  enum class Kind { Value, BodyColor, LegColor, NoseEarColor };

  Kind kind = Kind::Value;
  std::string term;   // its name
  std::string flora;  // the species that did it; empty when it was chance
  float oldValue = 0, newValue = 0, min = 0, max = 0;

  /// By how much of its range it has moved, to one decimal place.
  float Percent() const;
  /// Where it is in its range now, from 0 to 1.
  float Share() const;
};

/// What differs between two bodies of a dog, leaving out what cannot be seen: values in the order of the genome, then
/// the colours.
std::vector<Mutation> FindMutations(const DogFeatures& before, const DogFeatures& after,
                                    const std::vector<FloraMutationInfo>& floraMapping);
