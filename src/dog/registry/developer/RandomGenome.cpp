/*
 * Draws a full random genome, then puts most traits that could cost a leg back to their default
 * letters.
 */
#include "dog/registry/developer/RandomGenome.h"

#include "dog/genome/MasterDogGene.h"

using enum GeneticDomRecProperty;

SaveableDogGene RandomGenome(Random& chance) {
  const MasterDogGene gene;
  SaveableDogGene record{.dogGene = gene.GenerateNewGene(true, chance),
                         .domRecGene = gene.GenerateNewDomRecGene(true, chance),
                         .geneVersion = currentGeneticVersion};
  const std::vector<DominantRecessiveGene>& traits = GenomeLayout::OfDogs().domRecGenes;
  // Trait i owns the two letters from 2 * i, so trait 3 has 6 and 7. The chance is drawn just for
  // traits that can remove a leg.
  for (size_t i = 0; i < traits.size(); ++i)
    for (const GeneticDomRecProperty leg :
         {MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG})
      if ((traits[i].AA == leg || traits[i].Aa == leg || traits[i].aa == leg) && !chance.Chance(0.1f))
        record.domRecGene.replace(2 * i, 2, LettersOf(traits[i].defaultValue));
  return record;
}
