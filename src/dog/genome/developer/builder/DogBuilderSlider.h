#pragma once
#include "dog/genome/MasterDogGene.h"

class Slider;

/// The row of one gene in the dog builder. It runs from 0 to 1, or from -1 for a gene with two halves.
class DogBuilderSlider : public Component {
 public:
  /// The value of any gene as a row shows it.
  static float Read(MasterDogGene& genome, const Gene& gene);
  static void Write(MasterDogGene& genome, const Gene& gene, float value);

  /// Whatever the player sets from now on is written into that genome, and told.
  void Edit(Ref<MasterDogGene> genome, const Gene& gene, Callback changed);
};
