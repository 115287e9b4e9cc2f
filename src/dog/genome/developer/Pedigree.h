#pragma once
#include "engine/base/Random.h"
#include "persistence/records/DogRecords.h"

/// The dogs that a player gets without any diet: two base dogs that have grown up, their litter, the litter of two of
/// those pups, and so on, as in one visit to the breeding centre. Sheets, trials and tests share it.
class Pedigree {
 public:
  explicit Pedigree(uint64_t seed);

  /// Without any mutation.
  static SaveableDogGene BaseDog();
  /// As it hatches from a player's first egg.
  SaveableDogGene FirstDog();

  /// Crosses the two parents. The first two pups are the next ones, unless others are chosen.
  std::vector<SaveableDogGene> NextLitter(int size = 5);
  /// Goes on up to that generation; the first litter is generation 1.
  std::vector<SaveableDogGene> LitterOf(int wanted, int size = 5);

  SaveableDogGene mother, father;

 private:
  Random random;
  int generation = 0;
};
