/*
 * Lays out, after the seed, three plus bits, three minus bits and two chunks of two, then a bar
 * and a tail gene that can grow.
 */
#pragma once
#include "dog/genome/GeneticVersion.h"
#include "dog/genome/GenomeLayout.h"

/// Three genes and three traits: enough to see where each bit goes.
inline const GenomeLayout& SmallGenome() {
  using enum GeneticDomRecProperty;
  // The order of these entries sets each place in the strings that tests spell out.
  static const GenomeLayout layout{
      {{.key = "BodyMetallic", .length = 3, .plusMinus = true},
       {.key = "TailNum", .length = 2, .superMutationValueAddition = 1, .geneType = GeneType::SUPER},
       {.key = "PatternInfo", .length = 2, .loopCount = 2, .geneType = GeneType::LOOPED}},
      {{.aa = NO_TAIL, .defaultValue = TraitType::HET_Aa},
       {.version = GeneticVersion::TWO, .AA = TEETH, .Aa = V_MOUTH, .defaultValue = TraitType::HOMO_SUB_aa},
       {.AA = EYELIDS, .aa = NO_TAIL}}};
  return layout;
}
