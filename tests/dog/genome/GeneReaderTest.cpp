/*
 * Maps hand-written genomes onto the small layout and checks what a reader makes of the bits:
 * numbers in a range, repeatable details and values that fade with age. The fixture's one gene is
 * mapped anew by Read and can then be asked directly, or through another reader, about the same
 * genome.
 */
#include "dog/genome/GeneReader.h"

#include <gtest/gtest.h>

#include "SmallGenome.h"
#include "engine/base/Log.h"

using enum GeneticProperty;

struct GeneReaderTest : testing::Test {
  Random random;
  MasterDogGene gene{SmallGenome()};

  GeneReader Read(const std::string& genome, float ageRatio = 1) {
    SaveableDogGene record;
    record.dogGene = genome;
    gene.MapDogGene(&record, false, false, random);
    return GeneReader(gene, ageRatio);
  }
};

TEST_F(GeneReaderTest, EachWonBitWidensTheRange) {
  // TailNum holds four bits where its length is two. The two extra bits add 1 each, so a range
  // that ends at 1 ends at 3, and all ones give its top.
  GeneReader reader = Read(
      "0000000000"
      "1110000100"
      "|1111");
  EXPECT_EQ(reader.GetFloatFromGene(BodyMetallicPlus, 0, 0.5f), 0.5f);
  EXPECT_EQ(reader.GetDynamicSeparatedIntFromGene(TailNum, 1, 1), 3);
  EXPECT_EQ(gene.GetGeneValues(TailNum)->maxVal, 3);
  EXPECT_EQ(gene.GetGeneValues(TailNum)->defaultMaxVal, 1);
  EXPECT_EQ(reader.GetDynamicSeparatedFloatFromGene(TailNum, 0, 1, false), 3);
  EXPECT_EQ(reader.GetDynamicSeparatedFloatFromGene(TailNum, 0, 1, true), 1) << "a Minus half never widens";
  // The four bits of PatternInfo, 0100, are read two at a time; the third read starts again at the
  // front.
  for (const int chunk : {1, 0, 1}) EXPECT_EQ(reader.GetIntFromGene(PatternInfo, 0, 3), chunk);

  Log::isPrinted = false;
  EXPECT_EQ(Read("0000000000"
                 "1110000100"
                 "|1")
                .GetDynamicSeparatedIntFromGene(TailNum, 1, 1),
            1);
  EXPECT_TRUE(Log::Has("Invalid gene: 1 for key: TailNum"));
  Log::isPrinted = true;
}

TEST_F(GeneReaderTest, OneSeedGivesTheSameDetailsAlways) {
  // The second reader is built after Read has mapped the gene, so both work from one seed.
  GeneReader first = Read(
                 "0000000101"
                 "0000000000"
                 "|00"),
             second(gene);
  for (int i = 0; i < 100; ++i) {
    const int whole = first.GetSeededRandomValue(i, 0, 5);
    EXPECT_TRUE(whole >= 0 && whole <= 5);
    EXPECT_EQ(whole, second.GetSeededRandomValue(i, 0, 5));
    const float real = first.GetSeededRandomValue(float(i), 0.f, 100.f);
    EXPECT_TRUE(real >= 0 && real <= 100);
    EXPECT_EQ(real, second.GetSeededRandomValue(float(i), 0.f, 100.f));
  }
  EXPECT_EQ(first.GetSeededRandomValue(3, 0, -1), 0) << "nothing to choose from";
}

TEST_F(GeneReaderTest, PuppyValuesFadeWithAge) {
  EXPECT_FLOAT_EQ(Read("", 0).GetAgeRatioModifiedValue(-0.2f, 0), -0.2f);
  // At a sixth of full age the value has gone a sixth of its way to 0: 0.6 - 0.1 = 0.5.
  EXPECT_FLOAT_EQ(Read("", 1 / 6.f).GetAgeRatioModifiedValue(0.6f, 0), 0.5f);
  EXPECT_FLOAT_EQ(Read("", 1).GetAgeRatioModifiedValue(0.6f, 0), 0);
}
