/*
 * Writes bits at known places of a genome and checks the curves decoded from them, for walking and
 * for restoring a pose. Zeros everywhere give the resting case, so a value elsewhere must come
 * from the bits put there.
 */
#include "dog/genome/gait/WalkGenome.h"

#include <gmock/gmock.h>

#include <cstring>

static std::vector<float> Values(const Curve& curve) {
  std::vector<float> values;
  for (const Curve::Key& key : curve.keys) values.push_back(key.value);
  return values;
}

TEST(WalkGenome, DecodesCurvesAndMultipliers) {
  std::string genome(walkGenomeSize, '0');
  // Overwrites bits in place, which keeps the genome at its full length.
  const auto Put = [&](int at, const char* bits) { genome.replace(at, std::strlen(bits), bits); };
  const auto still = DecodeWalkGenome(genome);
  ASSERT_TRUE(still);
  for (const Curve& curve : {still->legs[0], still->legs[1], still->legs[2], still->bodyFront, still->bodyBack})
    EXPECT_THAT(Values(curve), testing::Each(0));
  EXPECT_FLOAT_EQ(still->jiggle, 0.7f);

  Put(0, "11");                         // x: 0.3 times
  Put(2, "1111111100000000");           // 15 steps of 42, then none
  Put(52, "11");                        // z: 1.3 times, and backwards twice as much
  Put(54, "000000000000000011100001");  // one step of 42, backwards
  Put(102, "00110001");                 // one step of 6
  Put(126, "11");
  // Text past the end does no harm, but a genome one bit short gives no result.
  const auto curves = DecodeWalkGenome(genome + "ignored").value();
  using testing::ElementsAre, testing::FloatEq;
  // 15 steps of 42 make 630, and 0.3 times that is 189.
  EXPECT_THAT(Values(curves.legs[0]), ElementsAre(0, FloatEq(189), 0, 0, 0));
  // One step of 42, times 1.3 and doubled for going backwards, is 109.2 below zero.
  EXPECT_THAT(Values(curves.legs[2]), ElementsAre(0, 0, 0, FloatEq(-109.2f), 0));
  EXPECT_THAT(Values(curves.bodyBack), ElementsAre(0, 6, 0, 0, 0));
  EXPECT_FLOAT_EQ(curves.jiggle, 1);
  EXPECT_FLOAT_EQ(curves.legs[0].At(3.25f), curves.legs[0].At(0.25f)) << "walking goes on";
  EXPECT_FALSE(DecodeWalkGenome(genome.substr(1)));
}

TEST(RestoreGenome, LeavesOutKeysWithoutAMultiplier) {
  const auto curves = DecodeRestoreGenome(
                          "110101"
                          "011111"
                          "100001" +
                          std::string(36, '0'))
                          .value();
  // Two keys, 750 and 75, remain between a zero at either end.
  EXPECT_THAT(Values(curves[0]), testing::ElementsAre(0, 750, 75, 0));
  EXPECT_EQ(curves[0].keys[1].time, 1);
  EXPECT_EQ(curves[0].Length(), 2);
}
