#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

TEST(BodyTest, FallsAsTheFormulaSays) {
  World world;
  Body& ball = *world.Make("Ball")->Add<Body>();
  ball.object->Add<BallCollider>();
  for (int i = 0; i < 50; ++i) world.Tick(0.02f);
  EXPECT_NEAR(ball.Velocity().y, -29.43f, 0.1f);
  EXPECT_NEAR(ball.Position().y, -0.5f * 29.43f, 0.1f);
}

TEST(BodyTest, ComesToRestOnTheFloor) {
  World world;
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
  Body& box = *world.Make("Box")->Add<Body>();
  box.object->Add<BoxCollider>();
  box.object->SetPosition({0, 3, 0});
  for (int i = 0; i < 300; ++i) world.Tick(0.02f);
  EXPECT_NEAR(box.object->Position().y, 0.5f, 0.002f);
  EXPECT_TRUE(box.IsAsleep());
}
