#include <gmock/gmock.h>

#include "dog/genome/looks/SeededRandom.h"
#include "dog/genome/looks/TextureGeneration.h"
#include "engine/base/Random.h"

namespace {

using ::testing::ElementsAre;

TEST(SeededRandom, GivesTheSequenceThatStoredDogsWereMadeWith) {
  SeededRandom random(0);
  std::vector<int> draws;
  for (int i = 0; i < 8; ++i) draws.push_back(random.Draw(0, 100));
  EXPECT_THAT(draws, ElementsAre(72, 81, 76, 55, 20, 55, 90, 44));
}

/// A stamp whose opacity counts up from pixel to pixel, so that every flip shows.
std::shared_ptr<Texture> Stamp(int width, int height, int first = 1) {
  Picture picture(width, height);
  for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i].a = uint8_t(first + int(i));
  return std::make_shared<Texture>(picture);
}

std::vector<int> Row(const Picture& picture, int y) {
  std::vector<int> row;
  for (int x = 0; x < picture.width; ++x) row.push_back(picture.At(x, y).a);
  return row;
}

TEST(Pattern, StampsWrapRoundTheTrunkAndKeepTheMoreOpaquePixel) {
  TextureLoader loader;
  loader.spots_10x10 = {Stamp(2, 2)};
  PatternInfoField spot;
  spot.splotchInfo = {.c = 10, .e = 0, .f = 0};  // anchored in column 2 of the lowest row
  const auto Paint = [&](std::vector<PatternInfoField> info) {
    return TextureGeneration::GenerateTexture(loader, 10.f / 300, 4.f / 300, PatternType::SPLOTCHES, 2, {1, 0.5f, 0, 0},
                                              info);
  };
  Picture picture = Paint({spot});
  EXPECT_THAT(Row(picture, 0), ElementsAre(0, 2, 1, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_THAT(Row(picture, 3), ElementsAre(0, 4, 3, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_EQ(picture.At(1, 0), (Pixel{255, 128, 0, 2}));

  PatternInfoField flipped = spot;
  flipped.splotchInfo.a = flipped.splotchInfo.b = 1;
  picture = Paint({spot, flipped});
  EXPECT_THAT(Row(picture, 0), ElementsAre(0, 3, 4, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_THAT(Row(picture, 3), ElementsAre(0, 4, 3, 0, 0, 0, 0, 0, 0, 0)) << "1 and 2 lose against 3 and 4";
}

TEST(Pattern, SmallDogsGetSmallerStamps) {
  TextureLoader loader;
  loader.spots_10x10 = {Stamp(10, 10, 9)};
  loader.spots_64x64 = {Stamp(64, 64, 9)};
  loader.spots_256x256 = {Stamp(256, 256, 9)};
  PatternInfoField spot;
  spot.splotchInfo = {.c = 256};
  const auto PaintedPixels = [&](float width) {
    const Picture picture = TextureGeneration::GenerateTexture(loader, width, 1, PatternType::SPLOTCHES, 1, {}, {spot});
    return std::count_if(picture.pixels.begin(), picture.pixels.end(), [](Pixel pixel) { return pixel.a > 0; });
  };
  EXPECT_GT(PaintedPixels(2), 64 * 64);
  EXPECT_GT(PaintedPixels(1), 10 * 10);
  EXPECT_EQ(PaintedPixels(0.1f), 10 * 10);
  EXPECT_GT(PaintedPixels(0.05f), 0) << "what reaches past the right edge is left out";
}

/// Random records in the ranges that a genome gives.
std::vector<PatternInfoField> RandomInfo(uint64_t seed) {
  Random random(seed);
  std::vector<PatternInfoField> info(25);
  for (PatternInfoField& field : info) {
    const auto Roll = [&] { return random.Between(0, 100); };
    const float widths[] = {10, 64, 64, 64, 128, 256};
    field.splotchInfo = {random.Whole(0, 2), random.Whole(0, 2), widths[random.Whole(0, 6)], Roll(),
                         random.Fraction(),  random.Fraction()};
    field.stripeInfo = {0, 0, Roll(), Roll(), Roll(), float(random.Whole(0, 6))};
    field.repeatingPatternInfo = {random.Whole(0, 2), random.Whole(0, 2), Roll(), Roll(), Roll(), Roll()};
  }
  info[0].repeatingPatternInfo.c = float(random.Whole(0, 5));
  info[0].repeatingPatternInfo.d = 64;
  return info;
}

TEST(Pattern, AnyRecordsAndSizesPaintOnlyTheHalfThatIsSeen) {
  TextureLoader loader;
  loader.LoadTextures();
  for (uint64_t seed = 0; seed < 60; ++seed) {
    SCOPED_TRACE(seed);
    Random random(seed + 1000);
    const float width = random.Between(0.1f, 4), height = random.Between(0.1f, 4);
    for (const PatternType type : {PatternType::SPLOTCHES, PatternType::STRIPES, PatternType::REPEATING}) {
      const Picture picture = TextureGeneration::GenerateTexture(loader, width, height, type, 25, {}, RandomInfo(seed));
      for (int y = 0; y < picture.height; ++y)
        for (int x = std::max(picture.width / 2 + 10, 64); x < picture.width; ++x)
          ASSERT_EQ(picture.At(x, y).a, 0) << x << " " << y;
    }
  }
}

}  // namespace
