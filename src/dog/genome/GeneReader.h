#pragma once
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/SeededRandom.h"

/// Reads a dog's genome for the building of its body. A build makes one reader and asks in a fixed order: the same
/// genome then gives the same dog every time.
class GeneReader {
 public:
  /// `ageRatio`: how far the dog is through its life, from 0 to 1.
  explicit GeneReader(MasterDogGene& gene, float ageRatio = 1)
      : gene(gene), ageRatio(ageRatio), seededRandom(gene.GetRandomSeed()) {}

  /// A property in a range. Most values are a "Plus" property less a "Minus" one, each with a range from 0.
  float GetFloatFromGene(GeneticProperty key, float minVal, float maxVal);
  int GetIntFromGene(GeneticProperty key, float minVal, float maxVal);

  /// The same for growing genes. Each bit that was won widens the range, but never that of a "Minus" half.
  float GetDynamicSeparatedFloatFromGene(GeneticProperty key, float minVal, float maxVal, bool negativeValue);
  int GetDynamicSeparatedIntFromGene(GeneticProperty key, float minVal, float maxVal);

  /// A random detail: the genome gives a start, and one draw from the seeded source shifts it round the range.
  int GetSeededRandomValue(int startingValue, int min, int max);
  float GetSeededRandomValue(float startingValue, float min, float max);

  /// From the value of a newborn dog to that of a fully aged one.
  float GetAgeRatioModifiedValue(float puppyValue, float adultValue) const {
    return puppyValue + (adultValue - puppyValue) * ageRatio;
  }

 private:
  /// How much a growing gene has lifted the upper end of its range; below 0 when someone has cut it short.
  float GetWonRange(GeneticProperty key) const;

  MasterDogGene& gene;
  const float ageRatio;
  SeededRandom seededRandom;
};
