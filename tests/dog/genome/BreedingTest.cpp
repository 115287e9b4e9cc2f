/*
 * Checks how a pup's genome and traits come from two parents, and how mutation alters a genome
 * afterwards. Crossing is tested first as a single cut on short texts, then as a whole on random
 * parents of unequal part lengths. Traits are bred letter by letter and checked by counting. The
 * last tests use tiny layouts, so that limits of length and genomes without bits are quickly
 * reached.
 */
#include "dog/genome/Breeding.h"

#include <gtest/gtest.h>

#include "SmallGenome.h"
#include "dog/genome/MasterDogGene.h"

static std::vector<std::string> Parts(std::string_view genome) {
  // Starting with one part makes empty ones count too: "||" gives three empty strings.
  std::vector<std::string> parts(1);
  for (const char c : genome)
    if (c == separatorSymbol) parts.emplace_back();
    else parts.back() += c;
  return parts;
}

TEST(Crossing, CutsPartsOfUnequalLengthAtTheSameBit) {
  const struct {
    const char* why;
    int limit;
    // The child takes the first limit characters of donor, separators included, and rest is what
    // follower still has beyond that place. In the first case the cut comes after four bits of the
    // third part, where follower has only two; it keeps one of them, so rest is "1|11".
    const char *donor, *follower, *child, *rest;
  } cases[] = {
      {"a shorter part keeps its last bit", 11, "00|000|0000|00000000000", "11|11|11|11", "00|000|0000", "1|11"},
      {"as long as needed: all of it goes", 8, "00|000|00|0", "11|1|11|1", "00|000|0", "1|1"},
      {"a used-up part stays so", 1, "000|0", "|1", "0", "|1"},
      {"a cut at a separator", 3, "00|000|0", "1111|11|1", "00|", "11|1"},
      {"the last part ends early", 6, "00|0000000", "11|11", "00|000", ""},
      {"no cut", 100, "00|0", "11|1", "00|0", ""},
  };
  for (const auto& test : cases) {
    // The call moves both views past what it has used, while the literals behind them stay as they
    // are for the comparison.
    std::string_view donor = test.donor, follower = test.follower;
    std::string child;
    CrossoverGenesInternal(test.limit, donor, follower, child);
    EXPECT_EQ(child, test.child) << test.why;
    EXPECT_EQ(follower, test.rest) << test.why;
    // What the child took and what donor still holds must join to the original, so no character is
    // lost or doubled.
    EXPECT_EQ(child + std::string(donor), test.donor) << test.why;
  }
}

TEST(Crossing, APupHasAllPartsAndOnlyItsParentsBits) {
  Random random;
  const auto Parent = [&](char bit) {
    std::string genome(30, bit);
    for (int part = 0; part < 8; ++part) genome += separatorSymbol + std::string(random.Whole(1, 21), bit);
    return genome;
  };
  for (int i = 0; i < 20000; ++i) {
    const std::string mother = Parent('0'), father = Parent('1'), pup = CrossoverGenes(mother, father, random);
    const auto ofMother = Parts(mother), ofFather = Parts(father), ofPup = Parts(pup);
    ASSERT_EQ(ofPup.size(), ofMother.size()) << mother << "\n" << father << "\n" << pup;
    ASSERT_EQ(ofPup[0].size(), 30u);
    // A cut inside a part can change its length, but the pup never gets less than the shorter
    // parent has. Both first parts have 30 bits, hence the exact check above.
    for (size_t part = 0; part < ofPup.size(); ++part)
      ASSERT_GE(ofPup[part].size(), std::min(ofMother[part].size(), ofFather[part].size())) << pup;
  }
}

TEST(Breeding, TakesOneLetterOfEachTraitFromEachParent) {
  Random random;
  // Two letters make a trait, the first from the first parent: AA with aa gives Aa, then aa with
  // AA gives aA.
  EXPECT_EQ(BreedDomRecGenes("AAaa", "aaAA", 1, random), "AaaA");
  EXPECT_EQ(BreedDomRecGenes("AA", "aaAA", 1, random), "AA") << "unequal lists";

  int dominant = 0, flipped = 0;
  const std::string carrier(2000, 'a'), pure(2000, 'A');
  std::string mixed;
  for (int i = 0; i < 1000; ++i) mixed += "Aa";
  for (int i = 0; i < 100; ++i) {
    dominant += std::ranges::count(BreedDomRecGenes(mixed, mixed, 1, random), 'A');
    flipped += std::ranges::count(BreedDomRecGenes(pure, pure, 0, random), 'a');
  }
  // A hundred pups with 2000 letters each make 200000, half of them A. The standard deviation is
  // about 224, so chance hardly ever reaches the margin.
  EXPECT_NEAR(dominant, 100000, 1500);
  EXPECT_NEAR(flipped, 1500, 200) << "0.75 % of the letters of a line without stability";
}

TEST(Mutation, ForcedItAlwaysChangesSomething) {
  Random random;
  for (int i = 0; i < 1000; ++i) EXPECT_NE(MutateGenome("0101|1|0", false, true, random, SmallGenome()), "0101|1|0");
  EXPECT_EQ(MutateGenome("||", true, true, random, SmallGenome()), "||") << "there is no bit to flip";
}

TEST(Mutation, GrowingPartsKeepWithinTheirLimits) {
  const GenomeLayout layout{{{.key = "TailNum", .length = 2, .geneType = GeneType::SUPER},
                             {.key = "HeadNumber", .length = 5, .geneType = GeneType::SUPER}},
                            {}};
  Random random;
  std::string genome = "0000000000|00|00000";
  size_t longestTail = 0, longestHead = 0;
  for (int i = 0; i < 200000; ++i) {
    const std::string before = genome;
    genome = SuperMutation(genome, random, layout);
    const auto parts = Parts(genome);
    ASSERT_EQ(parts.size(), 3u);
    ASSERT_GE(parts[1].size(), 2u);
    ASSERT_GE(parts[2].size(), 5u);
    // The sizes are unsigned: without the casts, a genome that shrinks by one would seem to differ
    // by a huge number.
    ASSERT_LE(std::abs(int(genome.size()) - int(before.size())), 1);
    longestTail = std::max(longestTail, parts[1].size());
    longestHead = std::max(longestHead, parts[2].size());
  }
  // Equality proves two things, that a part can grow to 20 bits and that it stops there.
  EXPECT_EQ(longestTail, 20u);
  EXPECT_EQ(longestHead, 20u);
}
