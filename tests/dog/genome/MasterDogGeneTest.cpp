/*
 * Follows a genome through MasterDogGene: a stored record or a new dog's defaults go in through
 * MapDogGene, are cut into strings by key, can be changed and come out joined again. Damaged text
 * and a developer's genome take their own paths through the same call. All expected strings follow
 * the order of the small layout, after ten bits of seed.
 */
#include "dog/genome/MasterDogGene.h"

#include <gtest/gtest.h>

#include "SmallGenome.h"
#include "engine/base/Log.h"

using enum GeneticProperty;
using enum GeneticDomRecProperty;

static SaveableDogGene Stored(const std::string& genome, const std::string& traits = "") {
  SaveableDogGene record;
  record.dogGene = genome;
  record.domRecGene = traits;
  return record;
}

struct MasterDogGeneTest : testing::Test {
  Random random;
  MasterDogGene gene{SmallGenome()};
};

TEST_F(MasterDogGeneTest, ABaseDogIsAllZerosAndDefaults) {
  gene.MapDogGene(nullptr, false, false, random);
  EXPECT_EQ(gene.GetFullGene(),
            "0100100010"
            "000"
            "000"
            "0000"
            "|00");
  // Two letters for each trait in layout order, here the default values: Aa, aa, AA.
  EXPECT_EQ(gene.GetDomRecGene(), "AaaaAA");
  // The first ten bits, read as one binary number, are the seed.
  EXPECT_EQ(gene.GetRandomSeed(), 0b0100100010);
  EXPECT_EQ(gene.GetGeneValues(TailNum), nullptr);
}

TEST_F(MasterDogGeneTest, CutsAStoredGenome) {
  const SaveableDogGene record = Stored(
      "1111111111"
      "001"
      "010"
      "0111"
      "|00101",
      "aaaAaA");
  gene.MapDogGene(&record, false, false, random);
  EXPECT_EQ(gene.GetGeneString(BodyMetallicPlus), "001");
  EXPECT_EQ(gene.GetGeneString(BodyMetallicMinus), "010");
  EXPECT_EQ(gene.GetGeneString(TailNum), "00101");
  EXPECT_EQ(gene.GetGeneString(PatternInfo, true), "0111");
  // Chunks come in turn and wrap after the second. Reading the whole gene just before has not
  // moved the place.
  for (const char* chunk : {"01", "11", "01"}) EXPECT_EQ(gene.GetGeneString(PatternInfo), chunk);

  EXPECT_TRUE(gene.GetDomRecPropertyStatus(NO_TAIL));
  EXPECT_TRUE(gene.GetDomRecPropertyStatus(V_MOUTH)) << "aA counts as Aa";
  // The third pair, aA, counts as Aa, while EYELIDS asks for AA and NO_TAIL for aa.
  EXPECT_FALSE(gene.GetDomRecPropertyStatus(EYELIDS));
  EXPECT_FALSE(gene.GetDomRecPropertyStatus(NONE));

  // A growing gene may change its length, here from five bits to three, because it stands behind
  // its own bar.
  gene.UpdateGeneString(TailNum, "111");
  gene.UpdateGeneString(BodyMetallicMinus, "101");
  EXPECT_EQ(gene.GetSaveableDogGene().dogGene,
            "1111111111"
            "001"
            "101"
            "0111"
            "|111");
  EXPECT_EQ(gene.GetSaveableDogGene().geneVersion, GeneticVersion::TWO);
}

TEST_F(MasterDogGeneTest, DamagedGenesCountAsMissing) {
  Log::isPrinted = false;
  // In turn: far too short, no bar, one bit missing before the bar, nothing after it, one section
  // too many, and a letter among the bits.
  for (const char* genome : {"0", "01001000100000000000", "0100100010000000000|00", "01001000100000000000|",
                             "01001000100000000000|0|0", "0100100010000000x000|00"}) {
    Log::Clear();
    const SaveableDogGene record = Stored(genome, "AB");
    gene.MapDogGene(&record, false, false, random);
    EXPECT_EQ(gene.GetFullGene(), "01001000100000000000|00") << genome;
    EXPECT_EQ(gene.GetDomRecGene(), "AaaaAA");
    EXPECT_TRUE(Log::Has(genome));
  }
  // One bit cannot fill a gene of three, so the update is refused and the old bits stay.
  gene.UpdateGeneString(BodyMetallicPlus, "1");
  EXPECT_TRUE(Log::Has("Invalid gene string for BodyMetallicPlus"));
  EXPECT_EQ(gene.GetGeneString(BodyMetallicPlus), "000");
  Log::isPrinted = true;
}

TEST_F(MasterDogGeneTest, ADevelopersGenomeIsForNewDogsOnly) {
  gene.debugGene = "00000000001111111111|11";
  // With no record the developer's genome is taken whole, seed included; a record given later wins
  // although debugGene is still set.
  gene.MapDogGene(nullptr, false, true, random);
  EXPECT_EQ(gene.GetFullGene(), gene.debugGene);
  const SaveableDogGene record = Stored("01001000100000000000|00");
  gene.MapDogGene(&record, false, false, random);
  EXPECT_EQ(gene.GetFullGene(), record.dogGene);
}
