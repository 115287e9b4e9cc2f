#pragma once
#include "dog/actions/digestion/Eatable.h"
#include "dog/genome/GeneMod.h"

/// Food that changes the genome of the dog that eats it.
class Pill : public Eatable {
 public:
  PillEffect effect;
  FIELDS_AND(Eatable, effect)

  /// Each bite has the whole effect. The dog appears anew, in a puff; dogs that nobody owns stay as they are.
  void OnBiteTaken(Ref<Object> dog);

  SaveablePill Save() const { return {effect.newGene}; }
  void Load(const SaveablePill& record) { effect.newGene = record.newGene; }
};
