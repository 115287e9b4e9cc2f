/*
 * Paints panels, spots and letters through callbacks that are given a Flat, then compares pixels
 * of the picture with colours worked out by hand. The tests cover blending, texture parts,
 * clipping, rounded and soft shapes, drawing order and the sharp edges of letters. Textures and
 * values that a callback refers to must outlive the drawing, so they are locals declared before
 * Paint.
 */
#include "engine/drawing/Studio.h"

using FlatTest = Studio;
TEST_F(FlatTest, ColoursBlendByTheirOpacity) {
  camera->background = {0, 0, 1, 1};
  Picture half(2, 2, {255, 255, 255, 128});
  const Texture veil(half);
  Paint([&](Flat& flat) {
    // Half red over blue gives {128, 0, 127}. The veil beside it gets the same opacity from its
    // texture, 128 of 255.
    flat.Panel({{-4, 0}, {0, 3}}, {.color = {1, 0, 0, 0.5f}});
    flat.Panel({{0, 0}, {4, 3}}, {.texture = &veil});
    // With glow the red is added and the blue behind is not dimmed, so blue stays 255.
    flat.Panel({{-4, -3}, {0, 0}}, {.color = {1, 0, 0, 0.5f}, .glow = 1});
    // Opacities multiply: 0.5 by 128 / 255 is about 0.25, so red and green reach 64.
    flat.Panel({{0, -3}, {4, 0}}, {.color = {1, 1, 1, 0.5f}, .texture = &veil});
  });
  EXPECT_THAT(ColorAt({-2, 1, 0}), Like(Pixel{128, 0, 127, 255}));
  EXPECT_THAT(ColorAt({2, 1, 0}), Like(Pixel{128, 128, 255, 255}));
  EXPECT_THAT(ColorAt({-2, -1, 0}), Like(Pixel{128, 0, 255, 255}));
  EXPECT_THAT(ColorAt({2, -1, 0}), Like(Pixel{64, 64, 255, 255}));
}

TEST_F(FlatTest, PicturesStandUprightAndShowTheirPart) {
  Picture picture(2, 2, {0, 0, 255, 255});
  picture.At(0, 1) = red;    // upper left
  picture.At(1, 0) = green;  // lower right
  const Texture texture(picture, Texture::Filter::Points);
  Paint([&](Flat& flat) {
    flat.Panel({{-2, -2}, {2, 2}}, {.texture = &texture});
    // This part is the lower right quarter of the texture, so the whole panel is green.
    flat.Panel({{-4, -2}, {-3, 2}}, {.texture = &texture, .part = {{0.5f, 0}, {1, 0.5f}}});
  });
  EXPECT_EQ(ColorAt({-1, 1, 0}), red);
  EXPECT_EQ(ColorAt({1, -1, 0}), green);
  EXPECT_EQ(ColorAt({-3.5f, 1, 0}), green);
}

TEST_F(FlatTest, ClipsFollowTheirOwnSheet) {
  Paint([&](Flat& flat) {
    flat.Clip(Pose{{1, 0, 0}, Quaternion::About({0, 0, 1}, 90), {2, 1, 1}}, {{-1, -1}, {1, 1}});  // x 0..2, y -2..2
    // Laid on after the clip, this sheet stretches the panel to -10..10. The clip keeps the pose
    // it was given and still cuts at its own edges.
    flat.LayOn(Pose{{0, 0, 0}, {}, {10, 10, 1}});
    flat.Panel({{-1, -1}, {1, 1}}, {.color = {1, 0, 0, 1}});
  });
  for (const Vector3 inside : {Vector3{0.2f, 1.8f, 0}, {1.8f, -1.8f, 0}}) EXPECT_EQ(ColorAt(inside), red);
  for (const Vector3 outside : {Vector3{-0.2f, 0, 0}, {2.2f, 0, 0}, {1, 2.2f, 0}}) EXPECT_EQ(ColorAt(outside), black);
}

TEST_F(FlatTest, RoundCornersRingsAndSpots) {
  Paint([&](Flat& flat) {
    // A radius of 1 on a panel 2 m wide makes a disc. The point {-3.85, 0.85} is 1.2 m from its
    // centre and so stays black.
    flat.Panel({{-4, -1}, {-2, 1}}, {.color = {1, 0, 0, 1}}, 1);
    // A ring: 0.15 m in from the edge it is red, and the middle, 1 m in, stays empty.
    flat.Panel({{-1, -1}, {1, 1}}, {.color = {1, 0, 0, 1}}, 0.2f, 0, 0.4f);
    flat.Spot({3, 0}, {1, 1}, {.color = {1, 0, 0, 1}}, 0.5f);
  });
  EXPECT_EQ(ColorAt({-3, 0, 0}), red);
  EXPECT_EQ(ColorAt({-3.85f, 0.85f, 0}), black);
  EXPECT_EQ(ColorAt({-0.85f, 0, 0}), red);
  EXPECT_EQ(ColorAt({0, 0, 0}), black);
  EXPECT_EQ(ColorAt({3, 0.3f, 0}), red);
  // 0.74 m from the centre lies in the soft border, so the red is neither full nor gone.
  EXPECT_THAT(ColorAt({3.74f, 0.04f, 0}).r, testing::AllOf(testing::Gt(40), testing::Lt(215)));
}

TEST_F(FlatTest, OrderComesBeforeDistanceAndManyTexturesKeepIt) {
  std::vector<std::unique_ptr<Texture>> textures;
  for (int i = 0; i < 10; ++i)
    textures.push_back(std::make_unique<Texture>(Picture(1, 1, {uint8_t(i * 20), 0, 0, 255}), Texture::Filter::Points));
  Paint([&](Flat& flat) {
    // Each panel ends 0.8 m further left than the one before and covers it, so a strip of each
    // stays visible. At x = 2.8 that is the second texture, with red 20.
    for (int i = 0; i < 10; ++i) flat.Panel({{-4, -3}, {4 - i * 0.8f, 3}}, {.texture = textures[i].get()});
  });
  for (int i = 0; i < 10; ++i) EXPECT_EQ(ColorAt({3.6f - i * 0.8f, 0, 0}).r, i * 20);

  const auto Panel = [](Color color) {
    return [color](Flat& flat) { flat.Panel({{-1, -1}, {1, 1}}, {.color = color}); };
  };
  Paint(Panel({1, 0, 0, 1}), {0, 0, -5});
  const Ref<Painting> far = Paint(Panel({0, 1, 0, 1}), {0, 0, 5});
  EXPECT_EQ(ColorAt({}), red);
  // The farther panel now comes out on top, although the red one is 10 m nearer.
  far->sortingOrder = 1;
  EXPECT_EQ(ColorAt({}), green);
}

TEST_F(FlatTest, LettersAreSharpAtTheirEdgeAndGrowWithWeight) {
  const std::shared_ptr<Texture> mask = Texture::Mask(16, 4);
  std::array<uint8_t, 16> slope;
  // The mask rises from 0 to 255 across the letter and passes one half at x = 0, where the edge
  // lies without extra weight.
  for (int x = 0; x < 16; ++x) slope[x] = uint8_t(x * 17);
  for (int y = 0; y < 4; ++y) mask->WriteMask(0, y, 16, 1, slope.data());
  float weight = 0;
  Paint([&](Flat& flat) {
    const Color white;
    flat.Letter(
        {{{{-4, -1}, {0, 0}, white}, {{4, -1}, {1, 0}, white}, {{-4, 1}, {0, 1}, white}, {{4, 1}, {1, 1}, white}}},
        mask.get(), weight);
  });
  EXPECT_EQ(ColorAt({-0.3f, 0, 0}).r, 0);
  EXPECT_EQ(ColorAt({0.3f, 0, 0}).r, 255);
  // The callback holds weight by reference and sees the new value without another Paint. At x =
  // -0.9 the mask is about 0.38, which counts as inside only with the added weight.
  weight = 0.2f;
  EXPECT_EQ(ColorAt({-0.9f, 0, 0}).r, 255);
}
