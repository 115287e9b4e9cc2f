#pragma once
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DogAge.h"
#include "gut_garden/flora/FloraMutation.h"

/// One age-up under one effect: moves properties a step towards their targets. The step follows the gene's curve over
/// the dog's life, and grows with the rate.
class MutationStep {
 public:
  static constexpr float maxPropertyChangePerGeneration = 0.33f;

  MutationStep(MasterDogGene& geneRef, DogAge newAge, float mutationRate, FloraMutationInfo& infoRef, Random& random);

  /// Where one half of a pair is to go, in its range from 0 to `max`.
  struct Target {
    float value = 0, max = 1;
  };
  /// The "Minus" half, which follows `positiveProperty`, moves first; the "Plus" half gets what is left of the step.
  void ModifyPlusMinusProperty(GeneticProperty positiveProperty, Target positive, Target negative);
  /// In the range from 0 to 1.
  void ModifyStandardProperty(GeneticProperty property, float targetValue);
  /// Flips at least one bit, and now and then adds one, whatever the age and the rate.
  void MutateSuperProperty(GeneticProperty property);
  /// Flips a bit here and there in all properties.
  void RandomMutations();

 private:
  float DrawStep(GeneticProperty property);
  float Read(GeneticProperty property, float max);
  void Write(GeneticProperty property, float value, float max);
  void Replace(GeneticProperty property, const std::string& bits);

  MasterDogGene& geneRef;
  FloraMutationInfo& infoRef;
  Random& random;
  const float mutationRate, ageProgress, previousAgeProgress;
};
