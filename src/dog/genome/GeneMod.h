#pragma once
#include "dog/genome/MasterDogGene.h"

/// Sets one property of a dog whose looks have been built, in the range that was used to build them.
struct GeneMod {
  GeneticProperty geneticProperty{};
  float newValue = 0;     // of a looped property: from 0, the start of its first chunk, to 1, the end of its last
  bool absolute = false;  // the value itself, or how much to add to the present one
  FIELDS(geneticProperty, newValue, absolute)

  void ApplyMod(MasterDogGene& gene) const;

 private:
  void ApplyModLooped(MasterDogGene& gene) const;
};

/// Turns the colours of chosen parts towards others, for a dog whose looks have been built.
struct ColorMod {
  Color newColor, newEmissionColor;
  bool body = false, legs = false, noseEars = false, pattern = false;
  FIELDS(newColor, newEmissionColor, body, legs, noseEars, pattern)

  void ApplyMod(MasterDogGene& gene) const;
};

/// What a pill does to the genome of the dog that eats it.
struct PillEffect {
  std::string newGene;  // replaces the genome; none when empty
  bool mutateDog = false;
  std::vector<GeneMod> geneticMods;  // for pills without a genome
  FIELDS(newGene, mutateDog, geneticMods)

  /// Puts the new genome into the dog's record. True when the dog must be built anew from it.
  bool Apply(MasterDogGene& gene, SaveableDogGene& record, Random& random) const;
};
