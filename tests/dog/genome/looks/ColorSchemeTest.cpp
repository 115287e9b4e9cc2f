/*
 * Draws thousands of raw colour schemes, harmonises them and checks rules that must hold for any
 * genome: channels in range, enough contrast, and small changes for small mutations. The seed is
 * fixed, so a failing round comes back under the same number.
 */
#include "dog/genome/looks/ColorScheme.h"

#include <gmock/gmock.h>

#include "engine/base/Random.h"

namespace {

// The weights add up to 1, so lightness stays between 0 and 1 like the channels.
float Lightness(Color color) {
  return 0.25f * color.r + 0.6f * color.g + 0.15f * color.b;
}
float Difference(Color a, Color b) {
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
}

TEST(ColorScheme, EveryGenomeLooksGoodAndMutationsStaySmall) {
  Random random(1);
  const auto Draw = [&] {
    // One channel in ten is a whole number, which brings up extreme colours that fractions alone
    // would seldom hit.
    const auto Channel = [&] { return random.Chance(0.1f) ? float(random.Whole(0, 2)) : random.Fraction(); };
    return Color{Channel(), Channel(), Channel(), random.Fraction()};
  };
  for (int i = 0; i < 3000; ++i) {
    const ColorScheme raw{Draw(), Draw(), Draw(), Draw()}, drawn = raw.Harmonised();
    SCOPED_TRACE(i);
    for (const Color& color : {drawn.coat, drawn.limb, drawn.mark, drawn.pattern})
      for (const float channel : {color.r, color.g, color.b}) ASSERT_TRUE(channel >= 0 && channel <= 1);
    EXPECT_EQ(drawn.coat.a, raw.coat.a);
    EXPECT_GT(Lightness(drawn.limb), Lightness(drawn.mark) + 0.1f) << "the nose is darker than the face";
    EXPECT_GT(Difference(drawn.pattern, drawn.coat), 0.1f) << "a pattern can be seen";

    // The mutation goes into the raw scheme, as a changed gene would, and passes through the whole
    // harmonising again.
    ColorScheme mutated = raw;
    mutated.coat.r = std::min(raw.coat.r + 0.01f, 1.f);
    const ColorScheme after = mutated.Harmonised();
    EXPECT_LT(Difference(after.coat, drawn.coat) + Difference(after.limb, drawn.limb), 0.35f) << "no sudden flips";
  }
}

}  // namespace
