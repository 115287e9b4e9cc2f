#pragma once
#include "dog/mind/brain/DogAge.h"
#include "gut_garden/flora/FloraMutation.h"

class MasterDogGene;

/// What each effect of the gut flora does to a genome, and what it is called.
struct GutFloraMutations {
  /// Applies one effect to a dog that has just reached `newAge`, and notes in `infoRef` which properties it moved.
  /// `geneRef` sits on a dog whose looks have been built. `mutationRate` is from 0.15 to 1; at 1, a whole life moves a
  /// property by about two thirds of its range.
  static void MutateGeneFromEffect(MasterDogGene& geneRef, GutFloraMutationEffect effect, DogAge newAge,
                                   float mutationRate, FloraMutationInfo& infoRef);

  /// In the player's language.
  static std::string GetReadableNameForMutationEffect(GutFloraMutationEffect effect);
};
