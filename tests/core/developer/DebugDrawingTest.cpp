/*
 * Checks that a debug box is drawn as one Line along its twelve edges, and that such lines
 * disappear again after their time.
 */
#include "SmallHome.h"
#include "core/developer/DebugUtil.h"
#include "engine/drawing/flat/Line.h"

struct DebugDrawing : SmallHome {
  size_t CountLines() { return world.FindComponents<Line>().size(); }
  void Play(float seconds) {
    for (float time = 0; time < seconds; time += 0.1f) world.Tick(0.1f);
  }
};

TEST_F(DebugDrawing, ShowsEveryEdgeOfABox) {
  DebugUtil::DrawBox(world, {{1, 2, 3}, {1, 2, 3}});
  const std::vector<Vector3> stroke = world.FindComponent<Line>()->points;
  std::vector<Vector3> middles;
  for (size_t i = 1; i < stroke.size(); ++i) {
    const Vector3 middle = (stroke[i - 1] + stroke[i]) * 0.5f, away = middle - Vector3{1, 2, 3};
    // The middle of an edge is level with the centre on exactly one axis, the one it runs along; a
    // face diagonal would give two zeros, a space diagonal three.
    EXPECT_EQ((away.x == 0) + (away.y == 0) + (away.z == 0), 1) << "an edge, and no diagonal";
    // One unbroken stroke has to pass some edges of a box twice, so repeated middles are dropped.
    if (!std::ranges::count(middles, middle)) middles.push_back(middle);
  }
  EXPECT_EQ(middles.size(), 12);
}

TEST_F(DebugDrawing, LinesVanishInTime) {
  const auto box = AddBlock({}, {1, 1, 1})->Add<BoundingBoxComponent>();
  DebugUtil::DrawBox(*box);
  Play(4.5f);
  EXPECT_EQ(CountLines(), 1);
  Play(1);
  EXPECT_EQ(CountLines(), 0);

  box->debugVis = true;
  world.clock.scale = 0;
  Play(1);
  EXPECT_EQ(CountLines(), 0) << "those for one picture do not pile up in a pause";
  box->ForceUpdateBoundingBox();
  EXPECT_EQ(CountLines(), 1);
}
