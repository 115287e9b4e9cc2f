/*
 * Checks how gait genomes are bred: parents are drawn by weight, mixed and mutated at given rates.
 * Fixed seeds make the random results repeat.
 */
#include "dog/genome/gait/developer/GaitBreeding.h"

#include <gmock/gmock.h>

using testing::Each, testing::SizeIs;

TEST(GaitBreedingTest, BetterDogsAreChosenMoreOften) {
  Random random(1);
  std::vector<int> chosen(4);
  for (int i = 0; i < 4000; ++i) ++chosen[GaitBreeding::GetWeightedRandomDog({5, 1, 3, 0}, std::nullopt, random)];
  EXPECT_EQ(chosen[0], 0);  // the first is only a fallback
  // Without the first dog the weights are 1, 3 and 0, so three quarters of 4000 draws fall here.
  EXPECT_NEAR(chosen[2], 3000, 150);
  EXPECT_EQ(GaitBreeding::GetWeightedRandomDog({1, 1}, 1, random), 0u);
}

TEST(GaitBreedingTest, ChildrenMixTheirParentsAndChangeALittle) {
  Random random(1);
  const std::string a(128, '0'), b(128, '1');
  EXPECT_EQ((GaitBreeding{0, 0}.Child(a, b, random)), a);
  const std::string mixed = GaitBreeding{1, 0}.Child(a, b, random);
  EXPECT_THAT(mixed, SizeIs(128));
  EXPECT_NE(mixed, a);
  EXPECT_NE(mixed, b);
  const std::string mutant = GaitBreeding{0, 0.1f}.Child(a, a, random);
  // A tenth of 128 bits is about 13.
  EXPECT_NEAR(std::ranges::count(mutant, '1'), 13, 12);
  EXPECT_THAT((GaitBreeding{}.Breed({a, b, a}, {1, 2, 3}, random)), SizeIs(3));
}
