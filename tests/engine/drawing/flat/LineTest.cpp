/*
 * Draws lines through a few points and probes pixels beside and on them. The tests cover width and
 * colour along the line, corners and closing, a texture stretched or repeated over the length, and
 * which way the band faces. They change the same line between pictures, so changes to points and
 * settings must take effect at the next drawing.
 */
#include "engine/drawing/flat/Line.h"

#include "engine/drawing/Studio.h"

class LineTest : public Studio {
 protected:
  Ref<Line> line = world.Make("Line")->Add<Line>();
};

TEST_F(LineTest, RunsThroughItsPointsAndChangesItsWidthAndColour) {
  line->points = {{-3, 0, 0}, {-3, 0, 0}, {3, 0, 0}};  // a point twice does no harm
  line->startWidth = 2;
  line->endWidth = 0;
  line->startColor = {1, 0, 0, 1};
  line->endColor = {0, 1, 0, 1};
  EXPECT_GT(ColorAt({-2.9f, 0.8f, 0}).r, 240);
  // Halfway along, the width is 1, so the line reaches 0.5 m up: 0.35 is inside and 0.7 outside.
  EXPECT_NEAR(ColorAt({0, 0.35f, 0}).r, 128, 4);
  EXPECT_EQ(ColorAt({0, 0.7f, 0}), black);
  EXPECT_EQ(ColorAt({2, 0.5f, 0}), black);
  line->points.resize(1);
  EXPECT_EQ(ColorAt({-2.9f, 0, 0}), black);
}

TEST_F(LineTest, KeepsItsWidthRoundCornersAndCloses) {
  line->points = {{-2, -2, 0}, {-2, 2, 0}, {2, 2, 0}, {2, -2, 0}};
  line->startWidth = line->endWidth = 1;
  EXPECT_EQ(ColorAt({-2.35f, 2.35f, 0}), white);  // the outer corner is there
  // The band reaches from -2.5 to -1.5, so this point is just inside the corner and stays empty.
  EXPECT_EQ(ColorAt({-1.35f, 1.35f, 0}), black);
  EXPECT_EQ(ColorAt({0, -2, 0}), black);
  line->isClosed = true;
  EXPECT_EQ(ColorAt({0, -2, 0}), white);
  EXPECT_EQ(ColorAt({-2.35f, -2.35f, 0}), white);
  line->isInWorld = false;
  // Its points now follow the object, so the top side moves from y = 2 to y = 1.
  line->object->SetLocalScale({0.5f, 0.5f, 1});
  EXPECT_EQ(ColorAt({0, 1, 0}), white);
}

TEST_F(LineTest, RepeatsItsTexture) {
  Picture picture(2, 1, red);
  picture.At(1, 0) = green;
  line->material = std::make_shared<Material>();
  line->material->texture = std::make_shared<Texture>(picture, Texture::Filter::Points);
  // The middle point is off centre on purpose: the colours must change halfway along the whole
  // length, at x = 0, and not within each piece.
  line->points = {{-3, 0, 0}, {0.5f, 0, 0}, {3, 0, 0}};
  line->startWidth = line->endWidth = 1;
  EXPECT_EQ(ColorAt({-1, 0, 0}), red);
  EXPECT_EQ(ColorAt({1, 0, 0}), green);
  // The picture now repeats every 2 m, with 1 m of red and then 1 m of green.
  line->tile = 2;
  for (const float start : {-3.f, -1.f, 1.f}) {
    EXPECT_EQ(ColorAt({start + 0.5f, 0, 0}), red);
    EXPECT_EQ(ColorAt({start + 1.4f, 0, 0}), green);
  }
}

TEST_F(LineTest, LiesOnTheFloorOrTurnsToTheCamera) {
  line->points = {{-3, 0, 0}, {3, 0, 0}};
  line->startWidth = line->endWidth = 1;
  EXPECT_EQ(ColorAt({0, 0.3f, 0}), white);
  line->facing = Line::Facing::Up;  // seen from its edge
  EXPECT_EQ(ColorAt({0, 0.3f, 0}), black);
}
