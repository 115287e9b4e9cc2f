#pragma once
#include "dog/actions/Eatable.h"
#include "dog/genome/GeneMod.h"

/// Food that changes the genome of the dog that eats it.
class Pill : public Eatable {
 public:
  PillEffect effect;
  FIELDS_AND(Eatable, effect)

  SaveablePill Save() const { return {effect.newGene}; }
  void Load(const SaveablePill& record) { effect.newGene = record.newGene; }
};
