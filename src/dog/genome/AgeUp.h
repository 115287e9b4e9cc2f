#pragma once
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DogAge.h"
#include "gut_garden/flora/FloraMutation.h"
#include "gut_garden/flora/GutFloraMutationEffect.h"

/// What an age-up asks of the gut flora's own code.
class FloraMutator {
 public:
  virtual ~FloraMutator() = default;

  /// What a species can do to a genome.
  virtual std::vector<GutFloraMutationEffectInfo> GetMutationEffects(const std::string& flora) = 0;

  /// The player may now know that this species does this.
  virtual void ReportEffectUnlock(const std::string& flora, GutFloraMutationEffect effect) = 0;

  /// Changes the properties that the effect stands for and notes them in `info`. `strength` is from 0.15 to 1.
  virtual void MutateGeneFromEffect(MasterDogGene& gene, DogAge newAge, float strength, FloraMutationInfo& info) = 0;
};

/// Lets a dog that has just become one stage older grow into a new body: the flora in its gut change its genome, and
/// chance does too. The record gets the new genome. Tells of all effects that were present, in the order met.
/// `gene` holds the dog's genome.
std::vector<FloraMutationInfo> AdvanceDogGenes(SaveableDog& dog, MasterDogGene& gene, FloraMutator& flora,
                                               Random& random);
