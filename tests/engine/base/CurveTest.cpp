#include "engine/base/Curve.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(Curve, GoesSmoothlyThroughItsKeys) {
  Curve curve{{{0, 0}, {0.5f, 1}, {1, 0}}};
  EXPECT_EQ(curve.At(-1), 0);
  EXPECT_FLOAT_EQ(curve.At(0.5f), 1);
  EXPECT_FLOAT_EQ(curve.At(0.25f), 0.625f);  // starts at slope 2, arrives level
  EXPECT_EQ(curve.At(7), 0);

  curve.Add({0.25f, 5});
  EXPECT_FLOAT_EQ(curve.At(0.25f), 5);
  EXPECT_EQ(curve.Length(), 1);

  curve.loops = true;
  EXPECT_FLOAT_EQ(curve.At(3.25f), 5);
  EXPECT_FLOAT_EQ(curve.At(1), 0);

  const Curve straight{{{0, 0}, {1, 1}}};
  for (const float time : {0.f, 0.2f, 0.7f, 1.f}) EXPECT_FLOAT_EQ(straight.At(time), time);
}

TEST(Curve, SurvivesFewKeysAndKeysAtOneTime) {
  EXPECT_EQ(Curve().At(1), 0);
  EXPECT_EQ((Curve{{{0, 4}}, true}.At(9)), 4);
  const Curve step{{{0, 0}, {1, 0}, {1, 3}, {2, 3}}};
  EXPECT_EQ(step.At(1), 0);
  for (float time = 0; time <= 2; time += 0.125f) EXPECT_TRUE(std::isfinite(step.At(time))) << time;
}
