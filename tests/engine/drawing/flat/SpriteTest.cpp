/*
 * Checks where a sprite stands, which part of its texture it shows, how mirroring and colours
 * change it, and that it counts as unseen once out of view.
 */
#include "engine/drawing/flat/Sprite.h"

#include "engine/drawing/Studio.h"

using SpriteTest = Studio;

TEST_F(SpriteTest, StandsOnItsPivotAndCutsItsPart) {
  Picture picture(40, 20, green);
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 10; ++x) picture.At(x, y) = red;
  const Ref<SpriteRenderer> renderer = world.Make("Sun")->Add<SpriteRenderer>();
  // The left half of the picture is 20 by 20 pixels, so 2 m by 2 m. With the pivot at its lower
  // left corner it covers 0 to 2 both ways, red in the left metre.
  renderer->sprite = {.texture = std::make_shared<Texture>(picture, Texture::Filter::Points),
                      .part = {{0, 0}, {0.5f, 1}},
                      .pivot = {0, 0},
                      .pixelsPerMetre = 10};
  EXPECT_EQ(renderer->sprite.Size(), (Vector2{2, 2}));
  EXPECT_EQ(ColorAt({0.5f, 1.8f, 0}), red);
  EXPECT_EQ(ColorAt({1.5f, 0.2f, 0}), green);
  EXPECT_EQ(ColorAt({-0.2f, 1, 0}), black);
  EXPECT_EQ(ColorAt({2.2f, 1, 0}), black);
  renderer->isMirrored = true;
  EXPECT_EQ(ColorAt({0.5f, 1.8f, 0}), green);
  renderer->color = {1, 0, 0, 1};
  renderer->tint = {1, 1, 1, 0.5f};
  // Colour and tint multiply.
  EXPECT_THAT(ColorAt({1.5f, 1, 0}), Like(Pixel{128, 0, 0, 255}));
  renderer->object->SetPosition({20, 0, 0});
  world.Tick(0.02f);
  world.Tick(0.02f);
  EXPECT_FALSE(renderer->IsSeen());
}
