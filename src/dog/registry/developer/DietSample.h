#pragma once
#include "dog/genome/MasterDogGene.h"
#include "gut_garden/flora/GutFloraMutationEffect.h"

/// One dog of the sheet of diets.
struct DietSample {
  std::string caption;
  SaveableDogGene puppy;                      // the base dog, with wings or horns if the diet works on them
  std::vector<GutFloraMutationEffect> lives;  // what undoes a colour comes after a life that gave one
  std::optional<float> heading;               // from where it shows, if not from everywhere

  /// All 61 effects, and plain dogs to compare them with.
  static std::vector<DietSample> All();
  /// The genome of a built dog after a whole life under an effect at full strength.
  static SaveableDogGene Raise(MasterDogGene& gene, GutFloraMutationEffect effect);
};
