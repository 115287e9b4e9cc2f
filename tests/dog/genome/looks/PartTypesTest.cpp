/*
 * Builds dogs from bare lists of traits and checks which type of tail, wing, nose, ear, horn,
 * pattern, face and mouth the choosing functions settle on. Most lists hold traits that compete,
 * so the result shows which rule is asked first. Choose turns a list into letters, maps them onto
 * a layout made for this purpose and hands the gene to the function under test.
 */
#include "dog/genome/looks/PartTypes.h"

#include <gmock/gmock.h>

#include "dog/genome/MasterDogGene.h"

using enum GeneticDomRecProperty;
using Traits = std::vector<GeneticDomRecProperty>;

/// A dog that has exactly these traits.
static int Choose(const auto& choice, const Traits& traits) {
  // One place for each trait, which shows with AA, so any set of traits can be combined freely. In
  // the dogs' real layout some of them share a place and shut each other out.
  static const GenomeLayout layout({}, [] {
    std::vector<DominantRecessiveGene> each(geneticDomRecPropertyCount);
    for (size_t i = 0; i < each.size(); ++i) each[i].AA = GeneticDomRecProperty(i);
    return each;
  }());
  // The layout has no genes, so the seed is the whole genome.
  SaveableDogGene record{.dogGene = std::string(randomSeedSize, '0'), .geneVersion = currentGeneticVersion};
  for (int i = 0; i < geneticDomRecPropertyCount; ++i)
    record.domRecGene += std::ranges::count(traits, GeneticDomRecProperty(i)) ? "AA" : "aa";
  MasterDogGene gene(layout);
  Random chance;
  gene.MapDogGene(&record, false, false, chance);
  // The choosers return different types; as plain numbers they can all go through this one helper.
  return int(choice(gene));
}

TEST(PartTypes, TheFirstRuleThatHoldsDecides) {
  // NO_TAIL beats TAIL_3D, and an empty list gives the fallback, FLOWY. A further trait can change
  // the outcome: TAIL_3D alone is a PLUME, but with FLAT_TAIL and BULBOUS_TAIL it is TRI.
  static const std::pair<Traits, TailType> tails[] = {{{NO_TAIL, TAIL_3D}, TailType::NO_TAIL},
                                                      {{}, TailType::FLOWY},
                                                      {{STIFF_TAIL, CURLED_TAIL}, TailType::STIFF_CURLY},
                                                      {{TAIL_3D}, TailType::PLUME},
                                                      {{TAIL_3D, FLAT_TAIL, BULBOUS_TAIL}, TailType::TRI},
                                                      {{TAIL_3D, THIN_TAIL, STIFF_TAIL, FLAT_TAIL}, TailType::WHIP}};
  for (const auto& [traits, tail] : tails) EXPECT_EQ(Choose(ChooseTailType, traits), int(tail));
  // Feathers alone give no wings; they need an alignment, and good is asked before evil. With
  // WING_ISSUES one missing wing still leaves vestigial ones, while two leave none.
  static const std::pair<Traits, WingType> wings[] = {
      {{}, WingType::VESTIGAL},
      {{WING_FEATHERS}, WingType::NO_WINGS},
      {{WING_FEATHERS, ALIGNMENT_GOOD, ALIGNMENT_EVIL}, WingType::ANGEL},
      {{WING_ISSUES, MISSING_LEFT_WING}, WingType::VESTIGAL},
      {{WING_ISSUES, MISSING_LEFT_WING, MISSING_RIGHT_WING}, WingType::NO_WINGS}};
  for (const auto& [traits, wing] : wings) EXPECT_EQ(Choose(ChooseWingType, traits), int(wing));
  EXPECT_EQ(Choose(ChooseNoseType, {NOSE_SQUISH, NOSE_REPEATED, NOSE_EXTRUSION}), int(NoseType::WIDE));
  EXPECT_EQ(Choose(ChooseEarType, {EAR_SHARP, EAR_FLOPPY, EAR_CONIC}), int(EarType::BULBOUS));
  EXPECT_EQ(Choose(ChooseHornType, {HORNS_THICK}), int(HornType::NO_HORNS)) << "no place for them";
  EXPECT_EQ(Choose(ChooseHornType, {HORNS_THICK, HORNS_CENTER}), int(HornType::THICK));
  EXPECT_EQ(Choose(ChoosePatternType, {STRIPE_PATTERN, SPLOTCH_PATTERN}), int(PatternType::SPLOTCHES));
  EXPECT_EQ(Choose(ChoosePatternType, {NO_PATTERN, SPLOTCH_PATTERN}), int(PatternType::NONE));
  // LONG_EYES by itself is not enough to leave the first face set.
  EXPECT_EQ(Choose(ChooseFaceSet, {LONG_EYES}), 0);
  EXPECT_EQ(Choose(ChooseMouth, {TEETH, MOUTH_NEUTRAL, V_MOUTH, OPEN_MOUTH}), 0);
}
