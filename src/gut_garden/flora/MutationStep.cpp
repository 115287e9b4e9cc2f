/*
 * Reads a gene as a number, moves it towards a target and writes it back as bits. For the targeted
 * changes, the length of the move comes from the rise of the gene's curve between the previous age
 * and the new one, so a flat stretch of the curve changes nothing. The bit flips of
 * MutateSuperProperty and RandomMutations go around that and work on the string itself. Both ways
 * note the properties in the caller's record.
 */
#include "gut_garden/flora/MutationStep.h"

#include "dog/genome/Breeding.h"
#include "dog/genome/GeneCodec.h"
#include "engine/base/Log.h"

/// 0 for a puppy, 1 for an ancient dog.
static float ProgressAt(int age) {
  return float(age - int(DogAge::PUPPY)) / float(int(DogAge::ANCIENT) - int(DogAge::PUPPY));
}

/// A step below 0 leads away.
static float StepTowards(float value, float target, float step) {
  // Stops at the target instead of passing it: from 0.2 towards 0.5, a step of 0.4 ends at 0.5.
  return value < target ? std::min(value + step, target) : value > target ? std::max(value - step, target) : value;
}

MutationStep::MutationStep(MasterDogGene& geneRef, DogAge newAge, float mutationRate, FloraMutationInfo& infoRef,
                           Random& random)
    : geneRef(geneRef),
      infoRef(infoRef),
      random(random),
      mutationRate(mutationRate),
      ageProgress(ProgressAt(int(newAge))),
      previousAgeProgress(ProgressAt(int(newAge) - 1)) {}

float MutationStep::DrawStep(GeneticProperty property) {
  const Gene* gene = geneRef.GetGene(property);
  if (!gene) {
    Log::Error("No gene found for property: " + NameOf(property));
    return 0;
  }
  // At rate 1, a rise of 0.25 gives 0.25 * 2 * 0.33 = 0.165, and the random factor spreads that
  // from about 0.08 to 0.25.
  const float rise = gene->customCurve.At(ageProgress) - gene->customCurve.At(previousAgeProgress);
  return random.Between(0.5f, 1.5f) * rise * 2 * mutationRate * maxPropertyChangePerGeneration;
}

float MutationStep::Read(GeneticProperty property, float max) {
  return GetFloatFromGeneSequence(geneRef.GetGeneString(property), 0, max);
}

void MutationStep::Write(GeneticProperty property, float value, float max) {
  // The new sequence gets the length of the old one, so a write does not change the size of the
  // gene.
  const int length = int(geneRef.GetGeneString(property).size());
  geneRef.UpdateGeneString(property, GetGeneSequenceFromValues(value, 0, max, length));
  infoRef.changedProperties.push_back(property);
}

void MutationStep::Replace(GeneticProperty property, const std::string& bits) {
  if (bits == geneRef.GetGeneString(property, true)) return;
  geneRef.UpdateGeneString(property, bits);
  infoRef.changedProperties.push_back(property);
}

void MutationStep::ModifyPlusMinusProperty(GeneticProperty positiveProperty, Target positive, Target negative) {
  const GeneticProperty negativeProperty = GeneticProperty(int(positiveProperty) + 1);
  const float plus = Read(positiveProperty, positive.max), minus = Read(negativeProperty, negative.max);
  // A pair that has arrived draws no random number and is not noted as changed.
  if (plus == positive.value && minus == negative.value) return;
  const float step = DrawStep(positiveProperty);
  if (step == 0) return;
  // With a step of 0.3 and Minus 0.1 from its target, Minus uses up 0.1 and Plus gets 0.2.
  const float left = std::max(step - std::abs(minus - negative.value), 0.f);
  Write(positiveProperty, StepTowards(plus, positive.value, left), positive.max);
  Write(negativeProperty, StepTowards(minus, negative.value, step), negative.max);
}

void MutationStep::ModifyStandardProperty(GeneticProperty property, float targetValue) {
  const float step = DrawStep(property);
  if (step != 0) Write(property, StepTowards(Read(property, 1), targetValue, step), 1);
}

void MutationStep::MutateSuperProperty(GeneticProperty property) {
  std::string bits = MutateGenome(geneRef.GetGeneString(property, true), false, true, random);
  if (random.Fraction() <= superMutationRate) bits += '1';
  Replace(property, bits);
}

void MutationStep::RandomMutations() {
  for (int number = 0; number < geneticPropertyCount; ++number) {
    const GeneticProperty property = GeneticProperty(number);
    // Replace skips a string that came back as it was, so only genes with a flipped bit are noted.
    Replace(property, MutateGenome(geneRef.GetGeneString(property, true), false, false, random));
  }
}
