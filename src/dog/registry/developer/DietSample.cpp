/*
 * Lists the dogs to be compared on a sheet of diets and applies a diet to a built dog. All pairs
 * each effect with a puppy on which it can show, and Raise is then called once for each entry of
 * `lives`, with the genome of one life feeding the next.
 */
#include "dog/registry/developer/DietSample.h"

#include "dog/genome/developer/Pedigree.h"
#include "gut_garden/flora/GutFloraMutations.h"

/// The base dog, but for the traits that forbid it a part.
static SaveableDogGene BaseDogWithout(GeneticDomRecProperty ban) {
  // Each trait has two letters, so trait i starts at 2 * i: the third one is letters 4 and 5. "aa"
  // replaces the pair whose mixed form gives the banned property.
  SaveableDogGene dog = Pedigree::BaseDog();
  const std::vector<DominantRecessiveGene>& traits = GenomeLayout::OfDogs().domRecGenes;
  for (size_t i = 0; i < traits.size(); ++i)
    if (traits[i].Aa == ban) dog.domRecGene.replace(2 * i, 2, "aa");
  return dog;
}

std::vector<DietSample> DietSample::All() {
  using enum GutFloraMutationEffect;
  constexpr float fromAhead = -78, fromAside = -8;
  const SaveableDogGene base = Pedigree::BaseDog();
  const SaveableDogGene winged = BaseDogWithout(GeneticDomRecProperty::NO_WINGS);
  const SaveableDogGene horned = BaseDogWithout(GeneticDomRecProperty::HORNS_NONE);
  std::vector<DietSample> all = {{"(base)", base},
                                 {"(from ahead)", base, {}, fromAhead},
                                 {"(from aside)", base, {}, fromAside},
                                 {"(winged)", winged},
                                 {"(horned)", horned, {}, fromAhead}};
  // Relies on the effects being numbered without gaps and on TINY_HORNS being the last.
  for (int number = 0; number <= int(TINY_HORNS); ++number) {
    const GutFloraMutationEffect effect = GutFloraMutationEffect(number);
    const auto Is = [&](auto... these) { return ((effect == these) || ...); };
    DietSample sample{GutFloraMutations::GetReadableNameForMutationEffect(effect), base, {effect}};
    if (Is(BIG_WINGS, TINY_WINGS)) sample.puppy = winged;
    if (Is(BIG_HORNS, TINY_HORNS)) sample.puppy = horned;
    if (Is(DEFAULT_COLORS, DESATURATED_COLORS)) sample.lives = {PURPLE_BODY, effect};
    if (Is(WIDE_STANCE, NARROW_STANCE, WIDE_BODY, NARROW_BODY, BIG_HORNS, TINY_HORNS)) sample.heading = fromAhead;
    if (Is(DROOPY_FACE, INVERTED_SNOUT, LONG_SNOUT, SHORT_SNOUT)) sample.heading = fromAside;
    all.push_back(std::move(sample));
  }
  return all;
}

// Changes accumulate in `gene` itself, one step for each age from CHILD to ANCIENT, so the dog
// that owns it is no longer the puppy afterwards.
SaveableDogGene DietSample::Raise(MasterDogGene& gene, GutFloraMutationEffect effect) {
  FloraMutationInfo info;
  for (int age = int(DogAge::CHILD); age <= int(DogAge::ANCIENT); ++age)
    GutFloraMutations::MutateGeneFromEffect(gene, effect, DogAge(age), 1, info);
  return gene.GetSaveableDogGene();
}
