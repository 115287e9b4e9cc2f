/*
 * Tests the rules of breeding by drawing many times from seeded random numbers: how large litters
 * are, how stability runs down over the generations, what a pup inherits and which flora its egg
 * gets. Litter sizes are held against chances worked out separately here; the other tests check
 * bounds and exact values.
 */
#include "breeding/center/LitterRules.h"

#include <gmock/gmock.h>

#include <set>

#include "dog/genome/developer/Pedigree.h"

static LitterRules ShippedRules() {
  LitterRules rules;
  rules.stabilityLossCurve.keys = {{0.2f, 0.6f}, {0.4f, 1}, {1, 1}};
  rules.defaultFewerDogsChance = 0.15f;
  rules.extraDogChanceLowerBound = 0.25f;
  return rules;
}

/// The chance of each size: a run of losses from 5 that stops at 1, then a run of gains that stops at 8.
static std::array<double, 9> SizeChances(double fewer, double extra) {
  // Sums over every lowest point that the shrinking can reach. Staying at 5 with chances of 0.15
  // and 0.5 adds 0.85 * 0.5 = 0.425 to size 5. The factor for stopping is left out at 1 and at 8,
  // where the run must stop anyway. Index 0 stays at zero.
  std::array<double, 9> chances{};
  for (int shrunk = 1; shrunk <= 5; ++shrunk)
    for (int size = shrunk; size <= 8; ++size)
      chances[size_t(size)] += std::pow(fewer, 5 - shrunk) * (shrunk == 1 ? 1 : 1 - fewer) *
                               std::pow(extra, size - shrunk) * (size == 8 ? 1 : 1 - extra);
  return chances;
}

TEST(LitterRules, LittersHaveTheSizesThatTheirStabilityGives) {
  static constexpr int litters = 10000;
  // The chance of one more pup is 0.25 + 0.25 * stability, and that of one fewer is 0.15 + 0.6 *
  // (1 - stability): a stability of 0.4 gives 0.35 and 0.51.
  const struct {
    float stability;
    double fewer, extra;
  } cases[] = {{1, 0.15, 0.5}, {0.75f, 0.3, 0.4375}, {0.4f, 0.51, 0.35}, {0, 0.75, 0.25}};
  const LitterRules rules = ShippedRules();
  Random random(23);
  for (const auto& [stability, fewer, extra] : cases) {
    std::array<int, 9> counts{};
    for (int i = 0; i < litters; ++i) ++counts.at(size_t(rules.DrawLitterSize(stability, random)));
    const auto chances = SizeChances(fewer, extra);
    for (size_t size = 0; size < counts.size(); ++size) {
      const double expected = litters * chances[size];
      // The root of the expected count is slightly more than its standard deviation, so this
      // allows about four of them. For size 0 the allowance is zero, and a single empty litter
      // fails.
      EXPECT_NEAR(counts[size], expected, 4 * std::sqrt(expected)) << size << " pups at " << stability;
    }
  }
}

TEST(LitterRules, ALineBeginsStableAndRunsDownToNothing) {
  const LitterRules rules = ShippedRules();
  Random random(5);
  for (int visit = 0; visit < 200; ++visit) {
    // A first generation is fully stable, whatever value is handed in.
    float stability = rules.StabilityOf(1, 0.3f, random);
    EXPECT_EQ(stability, 1);
    stability = rules.StabilityOf(2, stability, random);
    // The second loses between 0.06 and 0.09; the last digit of the tolerance leaves room for
    // rounding.
    EXPECT_NEAR(stability, 0.925f, 0.01501f);
    for (int generation = 3; generation <= 13; ++generation)
      stability = rules.StabilityOf(generation, stability, random);
    EXPECT_EQ(stability, 0);
  }
}

TEST(LitterRules, EveryPupIsNewAndOnlyUnstableLinesChangeTraits) {
  SaveableDogGene parent = Pedigree::BaseDog();
  // With one letter throughout, any changed trait shows up in the comparison.
  std::ranges::fill(parent.domRecGene, 'A');
  Random random(9);
  std::set<std::string> genomes;
  int changed = 0;
  for (int i = 0; i < 40; ++i) {
    const SaveableDogGene stable = LitterRules::DrawPup(parent, parent, 1, random);
    EXPECT_EQ(stable.domRecGene, parent.domRecGene);
    genomes.insert(stable.dogGene);
    changed += LitterRules::DrawPup(parent, parent, 0, random).domRecGene != parent.domRecGene;
  }
  EXPECT_EQ(genomes.size(), 40);
  EXPECT_FALSE(genomes.contains(parent.dogGene));
  EXPECT_GT(changed, 5);
}

TEST(LitterRules, TheEggHasTheFloraOfBothFirstParents) {
  const SaveableDog pup{.gut = SaveableDogGut{{{.path = "own"}}}};
  const SaveableDog a{.gut = SaveableDogGut{{{.path = "x"}, {.path = "y"}}}};
  const SaveableDog b{.gut = SaveableDogGut{{{.path = "x"}}}};
  // The pools are joined in the parents' order and keep duplicates. The pup's own flora stays out,
  // even when the parents have none.
  EXPECT_THAT(LitterRules::EggOf(pup, a, b).floraPool, testing::ElementsAre("x", "y", "x"));
  EXPECT_THAT(LitterRules::EggOf(pup, {}, {}).floraPool, testing::IsEmpty());
}
