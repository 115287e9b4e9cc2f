/*
 * Tests changes made to a finished genome: single properties, colours, and pills that combine
 * them. A reader leaves the range of each property it reads in the gene object, and a later mod
 * uses that range to turn its value into bits. Therefore the tests read a property before they
 * change it, sometimes ignoring the result. Pills must also copy the outcome into the dog's record
 * and tell whether the dog has to be rebuilt.
 */
#include "dog/genome/GeneMod.h"

#include <gtest/gtest.h>

#include "dog/genome/GeneReader.h"
#include "engine/base/Log.h"

using enum GeneticProperty;

TEST(GeneMod, SetsAPropertyInTheRangeItWasReadWith) {
  Random random;
  MasterDogGene gene;
  gene.MapDogGene(nullptr, false, false, random);
  gene.UpdateGeneString(BodyScaleXPlus, "00000000");  // two bits longer than at first
  GeneReader reader(gene);
  const auto Read = [&] {
    return std::pair(reader.GetFloatFromGene(WingSizePlus, 0, 5),
                     reader.GetDynamicSeparatedFloatFromGene(BodyScaleXPlus, 0, 1, false));
  };
  // Called only to record the ranges; without it the mods below would find none and do nothing.
  Read();
  GeneMod{WingSizePlus, 4, true}.ApplyMod(gene);
  GeneMod{BodyScaleXPlus, 9, true}.ApplyMod(gene);
  EXPECT_NEAR(Read().first, 4, 0.02f);
  // The value 9 is cut to the maximum. Two extra bits raise that from 1 to 1.2, a tenth of the
  // range for each.
  EXPECT_FLOAT_EQ(Read().second, 1.2f);
  EXPECT_EQ(gene.GetGeneString(BodyScaleXPlus), "11111111");

  // With false the value is added to the present one: 4 + 2 exceeds the range and stops at 5.
  GeneMod{WingSizePlus, 2, false}.ApplyMod(gene);
  EXPECT_EQ(Read().first, 5);
  GeneMod{HornSizePlus, 1, true}.ApplyMod(gene);
  EXPECT_EQ(gene.GetGeneString(HornSizePlus), "00000000") << "this dog was built without it";
}

TEST(GeneMod, FillsOneChunkOfALoopedProperty) {
  const auto Apply = [](int chunks, bool isDiscrete, float value) {
    const GenomeLayout layout{{{.key = "PatternInfo",
                                .length = 4,
                                .loopCount = chunks,
                                .geneType = GeneType::LOOPED,
                                .discrete = isDiscrete}},
                              {}};
    Random random;
    MasterDogGene gene(layout);
    gene.MapDogGene(nullptr, false, false, random);
    GeneMod{PatternInfo, value, true}.ApplyMod(gene);
    return std::string(gene.GetGeneString(PatternInfo, true));
  };
  // The value times 3 chooses the chunk and the share within it: 0.5 gives 1.5, so the second
  // chunk gets half, 0111, and the others zeros. A third lands on a border and fills the first
  // chunk rather than opening the second. Values above 1 count as 1.
  const std::pair<float, const char*> cases[] = {
      {0, "000000000000"}, {0.5f, "000001110000"}, {1 / 3.f, "111100000000"}, {1, "000000001111"}, {7, "000000001111"}};
  for (const auto& [value, bits] : cases) EXPECT_EQ(Apply(3, true, value), bits) << value;
  EXPECT_EQ(Apply(1, true, 0.7f), "0000");
  EXPECT_EQ(Apply(3, false, 1), "111111111111");
}

TEST(ColorMod, TurnsChosenPartsTowardsAColour) {
  Random random;
  MasterDogGene gene;
  gene.MapDogGene(nullptr, false, true, random);
  GeneReader reader(gene);
  constexpr float ofTemplate = 0.6f;
  const auto Red = [&](GeneticProperty plus) {
    // The minus property must directly follow its plus in the enum, or this would read another
    // channel.
    const float less = reader.GetFloatFromGene(GeneticProperty(int(plus) + 1), 0, ofTemplate);
    return ofTemplate + reader.GetFloatFromGene(plus, 0, 1 - ofTemplate) - less;
  };
  const float legs = Red(LegColorRPlus);
  // These lie above, on and below the template's 0.6. For 0.9, a plus share of 0.3 / 0.4 = 0.75
  // with no minus is enough.
  for (const float red : {0.9f, 0.6f, 0.f}) {
    Red(BodyColorRPlus);
    Red(BodyEmissionColorRPlus);
    ColorMod{.newColor = {red, 0, 0}, .newEmissionColor = {1 - red, 0, 0}, .body = true}.ApplyMod(gene);
    EXPECT_NEAR(Red(BodyColorRPlus), red, 0.002f);
    EXPECT_NEAR(Red(BodyEmissionColorRPlus), 1 - red, 0.002f);
  }
  EXPECT_EQ(Red(LegColorRPlus), legs);
}

TEST(Pills, LeaveTheNewGenomeInTheDogsRecord) {
  Random random;
  MasterDogGene gene;
  gene.MapDogGene(nullptr, false, true, random);
  // Records the range for the mods below. It has to outlast the calls of MapDogGene in Eat.
  GeneReader(gene).GetFloatFromGene(PatternAlpha, 0, 1);
  const SaveableDogGene before = gene.GetSaveableDogGene();
  const std::string other = gene.GenerateNewGene(true, random);
  const auto Eat = [&](const PillEffect& pill, bool mustRebuild) {
    // Restores the eater first, so that one pill's changes do not reach the next.
    gene.MapDogGene(&before, false, false, random);
    SaveableDogGene record = before;
    EXPECT_EQ(pill.Apply(gene, record, random), mustRebuild);
    EXPECT_EQ(record.domRecGene, before.domRecGene);
    return record.dogGene;
  };
  const auto Differences = [](const std::string& a, const std::string& b) {
    int count = 0;
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i) count += a[i] != b[i];
    return count;
  };

  EXPECT_EQ(Eat({}, false), before.dogGene);
  EXPECT_EQ(Eat({.newGene = other}, true), other);
  // A new genome wins over the mods, which are not applied to it.
  EXPECT_EQ(Eat({.newGene = other, .geneticMods = {{PatternAlpha, 1, true}}}, true), other);
  const std::string modified = Eat({.geneticMods = {{PatternAlpha, 1, true}}}, true);
  EXPECT_LE(Differences(modified, before.dogGene), 8);
  EXPECT_EQ(gene.GetGeneString(PatternAlpha), "11111111");
  const std::string mutated = Eat({.newGene = other, .mutateDog = true}, true);
  EXPECT_NE(mutated, before.dogGene);
  // Only the first 900 characters are compared. They lie within the fixed parts, so a growing part
  // that changes its length further back cannot shift them.
  EXPECT_LT(Differences(mutated.substr(0, 900), before.dogGene), 60) << "the eater's own genome, a little changed";

  Log::isPrinted = false;
  EXPECT_EQ(Eat({.newGene = "0101"}, false), before.dogGene) << "a broken pill does nothing";
  Log::isPrinted = true;
}
