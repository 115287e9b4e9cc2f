/*
 * Breeds a line of dogs from two mutated first parents, each litter supplying the parents of the
 * next. All draws come from one seeded source, so results depend on the order and size of the
 * litters asked for.
 */
#include "dog/genome/developer/Pedigree.h"

#include "dog/genome/Breeding.h"
#include "dog/genome/MasterDogGene.h"

static constexpr int ageUpsToAdult = 4;
static constexpr float stabilityLoss = 0.1f;  // by each generation after the first

Pedigree::Pedigree(uint64_t seed) : random(seed) {
  for (SaveableDogGene* parent : {&mother, &father}) {
    *parent = FirstDog();
    for (int age = 0; age < ageUpsToAdult; ++age) parent->dogGene = MutateGenome(parent->dogGene, true, true, random);
  }
}

SaveableDogGene Pedigree::BaseDog() {
  Random unused;
  MasterDogGene gene;
  // With both flags false nothing is drawn, so the pedigree's own source stays untouched.
  gene.MapDogGene(nullptr, false, false, unused);
  return gene.GetSaveableDogGene();
}

SaveableDogGene Pedigree::FirstDog() {
  SaveableDogGene dog = BaseDog();
  dog.dogGene = MutateGenome(dog.dogGene, true, true, random);
  return dog;
}

std::vector<SaveableDogGene> Pedigree::NextLitter(int size) {
  // At generation 3 this is 0.7; from 10 on it stays 0.
  const float stability = std::max(1 - stabilityLoss * float(generation++), 0.f);
  std::vector<SaveableDogGene> litter(size, mother);
  for (SaveableDogGene& pup : litter) {
    pup.dogGene = MutateGenome(Breed(mother.dogGene, father.dogGene, random), true, true, random);
    pup.domRecGene = BreedDomRecGenes(mother.domRecGene, father.domRecGene, stability, random);
  }
  // The first two pups become the parents, so size must be at least 2.
  mother = litter[0];
  father = litter[1];
  return litter;
}

// With generation at 0 and wanted at 3, two litters are bred and dropped before the third is
// returned.
std::vector<SaveableDogGene> Pedigree::LitterOf(int wanted, int size) {
  while (generation + 1 < wanted) NextLitter(size);
  return NextLitter(size);
}
