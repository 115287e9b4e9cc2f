#include <gmock/gmock.h>

#include "core/developer/EnumUtils.h"
#include "core/util/AngleUtil.h"
#include "core/util/CurveUtil.h"
#include "core/util/MathUtil.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(MathUtil, Ranges) {
  EXPECT_EQ(MathUtil::Mod(-1, 5), 4);
  EXPECT_EQ(MathUtil::Mod(-0.5f, 360.f), 359.5f);
  EXPECT_TRUE(MathUtil::AlmostEqual(1, 1.00005f));
  EXPECT_FALSE(MathUtil::AlmostEqual(1, 1.0002f));
  EXPECT_TRUE(MathUtil::Vector3AlmostEqual({}, {0.2f, -0.2f, 0.2f}, 0.2f));
  EXPECT_FALSE(MathUtil::Vector3AlmostEqual({}, {0.21f, 0, 0}, 0.2f));
  EXPECT_EQ(MathUtil::Round(2.5f, 0), 2) << "halves go to the even neighbour";
  EXPECT_EQ(MathUtil::Round(1.2346f, 3), 1.235f);
  EXPECT_EQ(MathUtil::GetDampPercentage(12, 0, 10, 1, 0.5f), 0.5f);
  EXPECT_EQ(MathUtil::GetDampPercentage(-3, 0, 10, 1, 0.5f), 1);
  EXPECT_EQ(MathUtil::NearestPointOnLine({}, {2, 0, 0}, {5, 1, 0}), (Vector3{2, 0, 0}));
}

TEST(MathUtil, Colours) {
  for (const Color color :
       {Color{1, 0, 0}, Color{0.2f, 0.7f, 0.4f}, Color{0.3f, 0.1f, 0.9f}, Color{0.5f, 0.5f, 0.5f}}) {
    const auto [hue, saturation, value] = MathUtil::ColorToHSV(color);
    EXPECT_LT(MathUtil::ColorDifference(MathUtil::ColorFromHSV(hue, saturation, value), color), 1e-5f);
  }
  EXPECT_LT(MathUtil::ColorDifference(MathUtil::ColorFromHSV(1, 0.8f, 1), MathUtil::ColorFromHSV(0, 0.8f, 1)), 1e-5f);
  const auto Desaturated = [](float saturation) {
    const Color color = MathUtil::ColorFromHSV(0.4f, saturation, 0.9f);
    return MathUtil::ColorToHSV(MathUtil::DesaturateColorByPercentage(color, 0.75f, 0.25f)).saturation;
  };
  EXPECT_NEAR(Desaturated(0.8f), 0.25f, 1e-5f);
  EXPECT_NEAR(Desaturated(0.1f), 0.1f, 1e-5f);
}

TEST(MathUtil, SuccessesFollowTheirChance) {
  Random random(3);
  EXPECT_NEAR(MathUtil::GetRandomSuccessNum(9000, 0.3f, random), 2700, 200);
  EXPECT_NEAR(MathUtil::GetRandomSuccessNum(1000000, 0.3f, random), 300000, 20000);
  int total = 0;
  for (int i = 0; i < 100; ++i) total += MathUtil::GetRandomSuccessNum_MoreAccurate(1000, 0.01f, random);
  EXPECT_NEAR(total, 1000, 130);
  EXPECT_EQ(MathUtil::GetRandomSuccessNum_MoreAccurate(20, 1, random), 20);
}

TEST(AngleUtil, Differences) {
  EXPECT_EQ(AngleUtil::GetAngleDiff(350, 10), 20);
  EXPECT_EQ(AngleUtil::GetAngleDiff(0, 180), 180);
  EXPECT_EQ(AngleUtil::GetHalfAngleDiff(170, 10), 20);
  EXPECT_EQ(AngleUtil::AngleSubtract(10, 350), 20);
  EXPECT_EQ(AngleUtil::AngleSubtract(350, 10), -20);
  EXPECT_EQ(AngleUtil::GetPositiveBoundAngle(-30), 330);
  EXPECT_EQ(AngleUtil::GetPositiveBoundAngle(360), 360);
  EXPECT_EQ(AngleUtil::GetPositiveBoundAngle(725), 5);
  EXPECT_NEAR(AngleUtil::GetYFacingAngle({}, {0, 3, 1}), -90, 1e-4f);
}

TEST(CurveUtil, AverageMissesNoSpike) {
  const Curve spike{{{0, 0}, {0.5f, 9}, {1, 0}}};
  EXPECT_EQ(CurveUtil::EvaluateAverage(spike, 1, -3), 3) << "0 at both ends and 9 in between";
  EXPECT_EQ(CurveUtil::EvaluateAverage(spike, 0.5f, 0), 4.5f) << "a key at the end counts once";
}

TEST(ListUtil, WeightedChoice) {
  Random random(5);
  int index = 0, thirds = 0;
  for (int i = 0; i < 1000; ++i) thirds += ListUtil::GetWeightedRandom<int>({7, 8, 9}, {1, 0, 3}, random) == 9;
  EXPECT_NEAR(thirds, 750, 50);
  EXPECT_EQ(ListUtil::GetWeightedRandom<int>({7, 8}, {0, 0}, random, &index), 7) << "the first one stands in";
  EXPECT_EQ(index, 0);
  EXPECT_EQ(ListUtil::GetWeightedRandom<int>({}, {}, random, &index), 0);
  EXPECT_EQ(index, -1);
}

TEST(ListUtil, Shuffles) {
  Random random(5);
  std::vector<int> cards{1, 2, 2, 3, 4}, few = cards;
  ListUtil::ShuffleList(cards, random);
  EXPECT_THAT(cards, UnorderedElementsAre(1, 2, 2, 3, 4));
  ListUtil::ShuffleList(few, random, 3);
  EXPECT_EQ(few.size(), 3);
  std::vector<float> weights{0, 1, 0, 0, 0};
  std::vector<int> objects{1, 2, 3, 4, 5};
  EXPECT_EQ(ListUtil::GetWeightedShuffle(objects, weights, random)[0], 2);
  EXPECT_TRUE(objects.empty() && weights.empty());
}

enum class Mood { GLAD = 2, SAD = 1 };
TEST(EnumUtils, ValuesAreInAscendingOrder) {
  EXPECT_THAT(EnumUtils::GetValues<Mood>(), ElementsAre(Mood::SAD, Mood::GLAD));
}
