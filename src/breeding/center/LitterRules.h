#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Random.h"
#include "persistence/records/DogRecords.h"

/// What comes of crossing two dogs. A line's stability begins at 1 and falls with each further generation; the lower it
/// is, the smaller the litters and the less reliable their traits.
struct LitterRules {
  float stabilityLossMin = 0.1f, stabilityLossMax = 0.15f;
  float expectedMaxGenerations = 10;
  Curve stabilityLossCurve;  // scales the loss, by the generation as a share of the expected ones
  int dogsToSpawnDefault = 5, dogsToSpawnLow = 1, dogsToSpawnHigh = 8;
  float defaultExtraDogChance = 0.5f, defaultFewerDogsChance = 0;         // at stability 1
  float extraDogChanceLowerBound = 0, fewerDogsChanceUpperBound = 0.75f;  // at stability 0
  FIELDS(stabilityLossMin, stabilityLossMax, expectedMaxGenerations, stabilityLossCurve, dogsToSpawnDefault,
         dogsToSpawnLow, dogsToSpawnHigh, defaultExtraDogChance, defaultFewerDogsChance, extraDogChanceLowerBound,
         fewerDogsChanceUpperBound)

  /// The first litter of a visit is generation 1.
  float StabilityOf(int generation, float stabilityBefore, Random& random) const;
  int DrawLitterSize(float stability, Random& random) const;
  static SaveableDogGene DrawPup(const SaveableDogGene& a, const SaveableDogGene& b, float stability, Random& random);
  /// It hatches the pup, with the gut flora of the two dogs with which the visit began.
  static SaveableDogEgg EggOf(const SaveableDog& pup, const SaveableDog& initialDogA, const SaveableDog& initialDogB);
};
