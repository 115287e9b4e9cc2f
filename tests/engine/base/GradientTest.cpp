#include "engine/base/Gradient.h"

#include <gtest/gtest.h>

TEST(Gradient, BlendsBetweenKeysAndStaysAtItsEnds) {
  Gradient gradient;
  EXPECT_EQ(gradient.At(0.5f), Color{});
  gradient.keys = {{0, {1, 0, 0, 1}}, {0.5f, {0, 1, 0, 1}}, {0.5f, {0, 0, 1, 1}}, {1, {0, 0, 1, 0}}};
  EXPECT_EQ(gradient.At(-1), (Color{1, 0, 0, 1}));
  EXPECT_EQ(gradient.At(0.25f), (Color{0.5f, 0.5f, 0, 1}));
  EXPECT_EQ(gradient.At(0.5f), (Color{0, 0, 1, 1}));  // two keys at one time: a hard edge
  EXPECT_EQ(gradient.At(0.75f), (Color{0, 0, 1, 0.5f}));
  EXPECT_EQ(gradient.At(9), (Color{0, 0, 1, 0}));
}
