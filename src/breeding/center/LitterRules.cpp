/*
 * Holds the arithmetic of a cross: stability comes from the generation, and litter size and traits
 * from stability.
 */
#include "breeding/center/LitterRules.h"

#include "dog/genome/Breeding.h"

float LitterRules::StabilityOf(int generation, float stabilityBefore, Random& random) const {
  if (generation < 2) return 1;
  // In generation 5 of 10 the curve is read at 0.5. If it gives 0.5, the default loss lies between
  // 0.05 and 0.075, so 0.9 falls to 0.825 to 0.85.
  const float share = std::clamp(stabilityLossCurve.At(float(generation) / expectedMaxGenerations), 0.f, 1.f);
  return std::clamp(stabilityBefore - random.Between(share * stabilityLossMin, share * stabilityLossMax), 0.f, 1.f);
}

int LitterRules::DrawLitterSize(float stability, Random& random) const {
  const float unrest = 1 - stability;
  // Both chances slide with unrest: at stability 0.5 the defaults give 0.375 for fewer and 0.25
  // for extra.
  const float fewer = defaultFewerDogsChance + unrest * (fewerDogsChanceUpperBound - defaultFewerDogsChance);
  const float extra = defaultExtraDogChance - unrest * (defaultExtraDogChance - extraDogChanceLowerBound);
  // Shrinking is drawn first, so a shrunken litter can still grow again.
  int size = dogsToSpawnDefault;
  while (size > dogsToSpawnLow && random.Fraction() <= fewer) --size;
  while (size < dogsToSpawnHigh && random.Fraction() <= extra) ++size;
  return size;
}

SaveableDogGene LitterRules::DrawPup(const SaveableDogGene& a, const SaveableDogGene& b, float stability,
                                     Random& random) {
  SaveableDogGene pup;
  pup.dogGene = MutateGenome(Breed(a.dogGene, b.dogGene, random), true, true, random);
  pup.domRecGene = BreedDomRecGenes(a.domRecGene, b.domRecGene, stability, random);
  pup.geneVersion = currentGeneticVersion;
  return pup;
}

SaveableDogEgg LitterRules::EggOf(const SaveableDog& pup, const SaveableDog& initialDogA,
                                  const SaveableDog& initialDogB) {
  SaveableDogEgg egg{.associatedGene = pup.dogGene, .dogProfile = pup.dogProfile, .fertilized = true};
  // Paths are not merged: flora living in both dogs enters the pool twice.
  for (const SaveableDog* parent : {&initialDogA, &initialDogB}) {
    if (!parent->gut) continue;
    for (const SaveableGutFlora& flora : parent->gut->gutFlora) egg.floraPool.push_back(flora.path);
  }
  return egg;
}
