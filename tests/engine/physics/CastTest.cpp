#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

TEST(CastTest, MeetsWhatIsOnTheWay) {
  World world;
  Physics& physics = world.Get<Physics>();
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
  Ref<Object> ball = world.Make("Ball");
  ball->Add<BallCollider>();
  ball->SetPosition({0, 3, 0});
  Ref<Object> capsule = world.Make("Capsule");
  capsule->Add<CapsuleCollider>();
  capsule->SetPosition({0, 6, 0});
  Hit hits[10];
  size_t count = physics.CastRay({0.1f, 10, 0}, {0, -20, 0}, hits);
  EXPECT_EQ(count, 3);
  count = physics.SweepBox({{0, 3.2f, 0}, {0.2f, 0.2f, 0.2f}}, {}, {}, hits);
  EXPECT_EQ(count, 1);
}
