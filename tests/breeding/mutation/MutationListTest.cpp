/*
 * Tests how two sets of dog features are turned into the rows of a mutation list. MutationsBy
 * starts from two equal dogs, lets a case edit them and returns the rows. The cases cover which
 * changes deserve a row, how a pair of opposite genes becomes one value with a range, and which
 * flora is named as the cause.
 */
#include "breeding/mutation/MutationList.h"

#include <gmock/gmock.h>

using enum GeneticProperty;
using Change = std::function<void(DogFeatures& before, DogFeatures& after)>;

// The flora may be left out, as it matters just for the cause that a row names.
static std::vector<Mutation> MutationsBy(const Change& change, const std::vector<FloraMutationInfo>& flora = {}) {
  DogFeatures before, after;
  change(before, after);
  return FindMutations(before, after, flora);
}

TEST(MutationList, ListsOnlyWhatCanBeSeen) {
  const DogFeatures::Paint spots{{1, 0, 0, 1}};
  // Each case edits the two dogs and names the rows it expects, in order. Many set a gene that has
  // no visible effect on that dog, and expect none.
  const struct {
    const char* name;
    Change change;
    std::vector<std::string> rows;
  } cases[] = {{"nothing", [](auto&, auto&) {}, {}},
               {"halves that cancel", [](auto&, auto& b) { b[HeadSizePlus].val = b[HeadSizeMinus].val = 1; }, {}},
               {"a tail", [](auto&, auto& b) { b[TailScaleMinus].val = 1; }, {"TAILSIZE"}},
               {"no tail",
                [](auto&, auto& b) {
                  // This replaces the whole set of features, so the gene must be set after it.
                  b = {.hasTail = false};
                  b[TailScalePlus].val = 1;
                },
                {}},
               {"no horns, no wings", [](auto&, auto& b) { b[HornSizePlus].val = b[WingSizePlus].val = 1; }, {}},
               {"horns",
                [](auto&, auto& b) {
                  b = {.hasHorns = true};
                  b[HornSizePlus].val = 1;
                },
                {"HORNSIZE"}},
               {"ears", [](auto&, auto& b) { b[EarModAPlus].val = b[EarCurlLeft].val = 1; }, {"EARLENGTH"}},
               {"a gene's last bit",
                [](auto&, auto& b) {
                  // Value, lowest and highest: a step of 1/255 of the range is too small for a
                  // row.
                  b[HeadSizePlus] = {1 / 255.f, 0, 1};
                },
                {}},
               {"not yet a head", [](auto&, auto& b) { b[HeadNumber].val = 0.4f; }, {}},
               {"a head",
                [](auto&, auto& b) {
                  // The gene alone is not enough: at 0.4, in the case above, there is still one
                  // head and no row.
                  b = {.heads = 2};
                  b[HeadNumber].val = 1;
                },
                {"HEADNUMBER"}},
               {"no pattern",
                [](auto&, auto& b) {
                  // Seed and gene differ, but without a pattern there is nothing to see.
                  b = {.randomSeed = 7};
                  b[PatternNum].val = 1;
                },
                {}},
               {"a pattern in another colour",
                [&](auto& a, auto& b) {
                  a.pattern = b.pattern = spots;
                  // Both dogs have the same spots and differ in the ink, which is listed as the
                  // body's colour.
                  b.patternInk = spots;
                },
                {"BODYCOLOR"}},
               {"more splotches",
                [&](auto& a, auto& b) {
                  a = {.randomSeed = 7, .pattern = spots};
                  // The seed goes back to its default and a splotch is added, so amount and colour
                  // are both listed.
                  b = {.pattern = spots, .splotches = 1};
                  b[PatternNum].val = 1;
                },
                {"PATTERNAMOUNT", "BODYCOLOR"}},
               {"flipped stripes",
                [&](auto& a, auto& b) {
                  a.pattern = b.pattern = spots;
                  // The genes flip, but neither dog is marked as one whose pattern can.
                  b[PatternFlipX].val = b[PatternFlipY].val = 1;
                },
                {}},
               {"flipped splotches",
                [&](auto& a, auto& b) {
                  // Now it can, and the one axis that changed gets a row.
                  a = b = {.pattern = spots, .splotches = 1, .canPatternFlip = true};
                  b[PatternFlipX].val = 1;
                },
                {"PATTERNFLIPX"}},
               {"a shade",
                [](auto&, auto& b) {
                  // A difference of 0.04 in one channel gets no row, even with its gene set; 0.06
                  // in the next case does.
                  b.body.color.r -= 0.04f;
                  b[BodyColorRMinus].val = 1;
                },
                {}},
               {"colours",
                [](auto&, auto& b) {
                  b.legs.color.r -= 0.06f;
                  b.noseEars.color.g -= 0.06f;
                },
                {"LEGCOLOR", "NOSEEARCOLOR"}},
               {"a faint glow and a strong one",
                [](auto& a, auto& b) {
                  a.legs.color = b.legs.color = {0.96f, 0.78f, 0.61f, 1};
                  // Too faint to be listed on legs of this colour, while the 0.5 below is listed.
                  b.legs.emission.g = 0.11f;
                  b.noseEars.emission.r = 0.5f;  // on white
                },
                {"NOSEEARCOLOR"}},
               {"no legs",
                [](auto& a, auto& b) {
                  a.frontLegPairs = b.frontLegPairs = 0;
                  // A large change, but on legs that neither dog has.
                  b.legs.color.r -= 0.5f;
                },
                {}}};
  for (const auto& [name, change, rows] : cases) {
    std::vector<std::string> found;
    // Keeps what follows the first underscore. A term without one stays whole, since npos + 1
    // wraps round to 0.
    for (const Mutation& row : MutationsBy(change)) found.push_back(row.term.substr(row.term.find('_') + 1));
    EXPECT_EQ(found, rows) << name;
  }
}

TEST(MutationList, TwoHalvesAreOneValueOnOneRange) {
  // The minus half is subtracted, so the value goes from 0.5 to 0.25 - 0.75 = -0.5, on a range
  // from -1 to 2. That is -1 of 3, or -33.3 percent, and the new value lies 0.5 of 3, or a sixth,
  // above the bottom.
  const auto rows = MutationsBy([](DogFeatures& before, DogFeatures& after) {
    before[HeadSizePlus] = {0.5f, 0, 2};
    after[HeadSizePlus] = {0.25f, 0, 2};
    after[HeadSizeMinus] = {0.75f, 0, 1};
  });
  ASSERT_EQ(rows.size(), 1);
  EXPECT_FLOAT_EQ(rows[0].Percent(), -33.3f);
  EXPECT_FLOAT_EQ(rows[0].Share(), 1 / 6.f);

  // An empty range must not be divided by: it gives no change and a place in the middle.
  const Mutation withoutRange{.oldValue = 1, .newValue = 2, .min = 2, .max = 2};
  EXPECT_EQ(withoutRange.Percent(), 0);
  EXPECT_EQ(withoutRange.Share(), 0.5f);
  // 1 / 0.999 would be a little over 100 percent, but the result stops at 100.
  const Mutation secondHead{.oldValue = 1, .newValue = 2, .min = 1, .max = 1.999f};
  EXPECT_EQ(secondHead.Percent(), 100);
}

TEST(MutationList, RowsNameTheSpeciesThatDidIt) {
  // Three visible changes, of which the flora below account for two.
  const auto change = [](DogFeatures&, DogFeatures& after) {
    after[HeadSizeMinus].val = after[TailScalePlus].val = 1;
    after.body.color.g -= 0.3f;
  };
  const auto rows =
      MutationsBy(change, {{.uniqueFlora = {"idle"}},
                           {.uniqueFlora = {"first", "second"}, .changedProperties = {HeadSizeMinus}},
                           {.uniqueFlora = {"dye"}, .changedProperties = {BodyColorGMinus, HeadSizeMinus}}});
  using testing::Field;
  // Two entries claim the head: the earlier one wins, with the first of its species. The tail has
  // no claimant and stays blank. Less green matches the dye, and the idle entry is never named.
  EXPECT_THAT(rows, testing::ElementsAre(Field(&Mutation::flora, "first"), Field(&Mutation::flora, ""),
                                         Field(&Mutation::flora, "dye")));
}
