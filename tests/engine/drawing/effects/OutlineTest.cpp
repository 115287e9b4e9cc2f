/*
 * Checks outlines by reading single pixels of the drawn picture. A red ball of radius 1 gets an
 * Outline, and the colour just outside its edge tells whether the outline is seen, covered, half
 * faded or gone. As the ball has no green, green there can come from the outline alone.
 */
#include "engine/drawing/effects/Outline.h"

#include "engine/drawing/Studio.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/drawing/meshes/Shapes.h"

class OutlineTest : public Studio {
 protected:
  Ref<Object> Ball(Vector3 at, Color color) {
    const Ref<MeshRenderer> ball = world.Make("Ball")->Add<MeshRenderer>();
    ball->mesh = std::make_shared<Mesh>(Shapes::Ball(1));
    ball->Own().color = color;
    // Without light the colour comes out exactly as set, which the comparison with {255, 0, 0,
    // 255} needs.
    ball->Own().isLit = false;
    ball->object->SetPosition(at);
    return ball->object;
  }
  static constexpr Vector3 rim{0, 1.08f, 0};
};

TEST_F(OutlineTest, SurroundsAndShowsThroughAsAsked) {
  const Ref<Outline> outline = Ball({}, {1, 0, 0, 1})->Add<Outline>();
  EXPECT_EQ(ColorAt(rim).g, 0);
  outline->Show({0, 1, 0, 1});
  EXPECT_GT(ColorAt(rim).g, 200);
  EXPECT_EQ(ColorAt({}), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(ColorAt({0, 1.6f, 0}).g, 0);

  // Nearer to the camera and right over rim, yet the outline still shows through it.
  const Ref<Object> cover = Ball({0, 1, -3}, {0, 0, 1, 1});
  EXPECT_GT(ColorAt(rim).g, 200);
  cover->Add<Outline>()->isOccluder = true;
  EXPECT_EQ(ColorAt(rim), (Pixel{0, 0, 255, 255}));
  cover->Get<Outline>()->isOccluder = false;
  outline->isOverlay = false;
  EXPECT_EQ(ColorAt(rim), (Pixel{0, 0, 255, 255}));
  cover->Remove();
  EXPECT_GT(ColorAt(rim).g, 200);
  outline->Hide();
  EXPECT_EQ(ColorAt(rim).g, 0);
}

TEST_F(OutlineTest, FadesOverTheSecondsAsked) {
  const Ref<Outline> outline = Ball({}, {1, 0, 0, 1})->Add<Outline>();
  outline->Show({0, 1, 0, 1}, 0.25f);
  // 0.1 s of 0.25 s are over, so about 0.4 of 255, or 102.
  for (int i = 0; i < 5; ++i) world.Tick(0.02f);
  const int half = ColorAt(rim).g;
  EXPECT_GT(half, 60);
  EXPECT_LT(half, 190);
  for (int i = 0; i < 8; ++i) world.Tick(0.02f);
  EXPECT_GT(ColorAt(rim).g, 200);
}

TEST_F(OutlineTest, LeavesNothingOfAnEarlierOneBehind) {
  const Ref<Object> ball = Ball({}, {1, 0, 0, 1});
  const Ref<Outline> outline = ball->Add<Outline>();
  outline->Show({0, 1, 0, 1});
  ball->SetLocalScale({3, 3, 3});
  // Draws once while the ball is large; the colour itself does not matter.
  ColorAt({});
  ball->SetLocalScale({1, 1, 1});
  outline->Show({0, 0, 1, 1});
  for (float y = 1; y < 2.2f; y += 0.02f) EXPECT_EQ(ColorAt({0, y, 0}).g, 0) << y;
}
