/*
 * Brings a record of version ONE up to TWO with a small layout that has new entries in the middle
 * of its lists. Fixed parts have no separators, so a new one must go in at exactly the right
 * offset or later genes would be misread. Growing parts are found by their separators and may be
 * longer than the layout says.
 */
#include "dog/genome/GeneMigration.h"

#include <gtest/gtest.h>

TEST(GeneMigration, LaterGenesJoinAsZerosAndDefaults) {
  using enum GeneticDomRecProperty;
  const auto SUPER = GeneType::SUPER;
  const auto TWO = GeneticVersion::TWO;
  const GenomeLayout layout{{{.key = "EarCurlLeft", .length = 2},
                             {.version = TWO, .key = "EarCurlRight", .length = 3},
                             {.key = "PatternAlpha", .length = 2},
                             {.key = "TailNum", .length = 2, .geneType = SUPER},
                             {.version = TWO, .key = "BodyScaleX", .length = 4, .geneType = SUPER, .plusMinus = true},
                             {.key = "HeadNumber", .length = 1, .geneType = SUPER}},
                            {{.aa = TEETH}, {.version = TWO, .defaultValue = TraitType::HET_Aa}, {.aa = EYELIDS}}};
  SaveableDogGene record;
  record.geneVersion = GeneticVersion::ONE;
  record.dogGene =
      "1111111111"
      "11"
      "01"
      "|10101"
      "|1";
  record.domRecGene = "aaaA";
  MigrateSaveableDogGene(record, layout);
  EXPECT_EQ(record.dogGene,
            "1111111111"
            "11"
            "000"
            "01"
            "|10101"
            "|0000"
            "|0000"
            "|1")
      << "grown parts are kept whole";
  // The new trait enters between the two old ones: aa, then Aa by default, then aA.
  EXPECT_EQ(record.domRecGene, "aaAaaA");
  EXPECT_EQ(record.geneVersion, TWO);

  // The version alone decides, so even a text that is no genome passes through untouched.
  record.dogGene = "anything";
  MigrateSaveableDogGene(record, layout);
  EXPECT_EQ(record.dogGene, "anything") << "a current record is left alone";

  SaveableDogGene empty;
  MigrateSaveableDogGene(empty, layout);
  // An empty genome is not filled with zeros, yet the record still gets the new version.
  EXPECT_EQ(empty.dogGene, "");
  EXPECT_EQ(empty.geneVersion, TWO);
}
