/*
 * Runs flat physics in a 3D scene: bowls hold balls that move in the plane of their own bowl,
 * whatever its place or rotation. MakeBowl and MakeBall build the scene, and Play steps the world.
 * The tests cover separate worlds, contact events that change the scene, bodies that are moved,
 * scaled, switched off or hung elsewhere, and finding colliders under a pointer. Places are mostly
 * compared in the local space of the bowl, where equal bowls must agree.
 */
#include <gmock/gmock.h>

#include "engine/flatphysics/FlatWorld.h"
#include "engine/scene/Scene.h"

/// A bowl of 5 m radius in a flat world of its own.
static Ref<Object> MakeBowl(World& world, Vector3 position) {
  const Ref<Object> bowl = world.Make("Bowl");
  bowl->SetPosition(position);
  bowl->Add<FlatWorld>();
  const Ref<FlatCollider> wall = bowl->Add<FlatCollider>();
  wall->shape = FlatCollider::Shape::Bowl;
  wall->radius = 5;
  return bowl;
}

/// Its shape lies on a child, as flat creatures often have it.
static Ref<FlatBody> MakeBall(World& world, Ref<Object> bowl, Vector3 local) {
  const Ref<Object> ball = world.Make("Ball", bowl);
  ball->SetLocalPosition(local);
  const Ref<FlatBody> body = ball->Add<FlatBody>();
  body->angularDrag = 0;
  world.Make("Shape", ball)->Add<FlatCollider>();
  return body;
}

static void Play(World& world, float seconds) {
  for (float t = 0; t < seconds; t += 0.02f) world.Tick(0.02f);
}

TEST(FlatPhysics, WorldsAreSeparateAndAlikeWhereverTheyAre) {
  World world;
  std::vector<Ref<FlatBody>> balls;
  std::vector<Ref<Object>> bowls;
  for (Vector3 place : {Vector3{}, {1, 0, 0}, {8000, 3000, -1000}}) {  // two of them overlap
    // Two balls for each bowl, so even indices are the first balls, odd ones the second, and
    // balls[i % 2] is the counterpart in the first bowl.
    bowls.push_back(MakeBowl(world, place));
    for (Vector3 at : {Vector3{-2, 0, 0.5f}, {2, 0.3f, 0}}) balls.push_back(MakeBall(world, bowls.back(), at));
  }
  // Tilts one bowl, which must make no difference to what happens inside it.
  bowls[1]->SetRotation(Quaternion::FromAngles({90, 30, 0}));
  Play(world, 0.1f);
  for (size_t i = 0; i < balls.size(); i += 2) balls[i]->AddImpulse({6, 1});
  Play(world, 5);
  for (size_t i = 0; i < balls.size(); ++i) {
    const Vector3 at = balls[i]->object->LocalPose().position;
    // The bowl's radius of 5 less the ball's 0.5 leaves 4.5, with a little room for error.
    EXPECT_LT(std::hypot(at.x, at.y), 4.6f) << "Nothing leaves its bowl.";
    // The two balls differ in depth and yet collide, because depth plays no part in the flat
    // world.
    EXPECT_NEAR(at.z, i % 2 ? 0 : 0.5f, 1e-3f) << "Nothing leaves its depth.";
    EXPECT_LT((at - balls[i % 2]->object->LocalPose().position).Length(), 0.01f);
  }
  // The second ball got no push of its own, so it can have moved only by being hit.
  EXPECT_GT((balls[1]->object->Position() - Vector3{2, 0.3f, 0}).Length(), 0.5f) << "The balls met.";
}

TEST(FlatPhysics, ContactsReachBothAndMayChangeAnything) {
  World world;
  const Ref<Object> bowl = MakeBowl(world, {15, 0, -1000});
  const Ref<FlatBody> left = MakeBall(world, bowl, {-1, 0, 0}), right = MakeBall(world, bowl, {1, 0, 0});
  Ref<FlatBody> child;
  int told = 0;
  // Makes a body and removes the one being told, all within the event, which the physics must bear
  // in the middle of its work.
  left->touched.Listen(left, [&](const FlatContact& contact) {
    ++told;
    // The other side is a collider, which MakeBall puts on a child, so its parent is the ball.
    EXPECT_EQ(contact.other->object->Parent(), right->object);
    // Both balls have a radius of 0.5, so they touch 0.5 m to the right of the left one's centre.
    // The 15 is the bowl's own place.
    EXPECT_NEAR(contact.point.x, 15 + left->object->LocalPose().position.x + 0.5f, 0.05f);
    child = MakeBall(world, bowl, {0, 3, 0});
    child->SetVelocity({0, -1});
    left->object->Remove();
  });
  right->touched.Listen(right, [&](const FlatContact&) { ++told; });
  Play(world, 0.1f);
  left->SetVelocity({2, 0});
  // The gap is 1 m, which takes 0.5 s at 2 m/s. The rest of the time lets the new ball fall from y
  // = 3.
  Play(world, 1);
  EXPECT_EQ(told, 1) << "The other is not told of one that is gone.";
  EXPECT_FALSE(left);
  ASSERT_TRUE(child);
  EXPECT_LT(child->object->LocalPose().position.y, 2.8f);
}

TEST(FlatPhysics, BodiesFollowTheGame) {
  World world;
  const Ref<Object> bowl = MakeBowl(world, {});
  const Ref<FlatBody> ball = MakeBall(world, bowl, {});
  ball->mass = 2;
  Play(world, 0.02f);
  ball->AddImpulse({3, 0});
  // An impulse of 3 on a mass of 2 gives 1.5 at once, before the next step.
  EXPECT_FLOAT_EQ(ball->Velocity().x, 1.5f);
  Play(world, 1);
  EXPECT_NEAR(ball->object->Position().x, 1.5f, 0.05f);

  ball->object->Deactivate();
  Play(world, 1);
  EXPECT_NEAR(ball->object->Position().x, 1.5f, 0.05f);
  ball->object->Activate();
  // Switched off, the body stood still, but its speed was kept for its return.
  EXPECT_FLOAT_EQ(ball->Velocity().x, 1.5f);

  // As large as the bowl: it cannot move any more. Small again and put back, it flies on.
  ball->object->SetPosition({});
  // A radius of 0.5 by 9.8 is 4.9, which leaves 0.1 m in a bowl of 5 m.
  ball->object->SetLocalScale({9.8f, 9.8f, 1});
  Play(world, 1);
  EXPECT_LT(ball->object->Position().Length(), 0.2f);
  ball->object->SetLocalScale({1, 1, 1});
  ball->SetVelocity({0, 2});
  ball->drag = 1;
  Play(world, 1);
  // A drag of 1 lets the speed shrink by the factor e each second, from 2 to about 0.74.
  EXPECT_NEAR(ball->Velocity().y, 2 * std::exp(-1.f), 0.05f);

  // A copy made elsewhere and hung into the bowl joins in, and leaves when it is taken out.
  const Ref<FlatBody> other = MakeBall(world, nullptr, {-3, 0, 0});
  Play(world, 0.1f);
  other->SetVelocity({0, 1});
  // Outside any flat world a body takes no speed and reads as still.
  EXPECT_EQ(other->Velocity(), Vector2());
  other->object->AttachTo(bowl);
  Play(world, 0.1f);
  other->SetVelocity({0, 1});
  EXPECT_EQ(other->Velocity(), Vector2(0, 1));
  ball->object->AttachTo(nullptr);
  bowl->Remove();
  world.Tick(0);  // without a step, so that physics has not seen the ball outside when the bowl goes
  Play(world, 0.1f);
  // Hanging in the bowl, it went with it. The ball was taken out before, so it lives on, without a
  // world and so without speed.
  EXPECT_FALSE(other);
  EXPECT_EQ(ball->Velocity(), Vector2());
}

TEST(FlatPhysics, PointerFindsWhatLiesUnderIt) {
  World world;
  const auto MakeButton = [&](Vector3 position, int layer) {
    const Ref<Object> button = world.Make("Button");
    button->SetPosition(position);
    button->SetLocalScale({2, 2, 2});
    button->layer = layer;
    const Ref<FlatCollider> area = button->Add<FlatCollider>();
    area->shape = FlatCollider::Shape::Box;
    // Doubled by the scale, this reaches 2 m sideways and 1 m up, so around x = 5 the button spans
    // 3 to 7. That is why y = 0.9 hits and 1.1 misses.
    area->half = {1, 0.5f};
    return area;
  };
  const Ref<FlatCollider> button = MakeButton({5, 0, 40}, 5);
  MakeButton({5, 0, 3}, 0);
  // The depth of the point is ignored: -7 finds buttons at 40 and at 3. The mask has the bit of
  // layer 5 alone and leaves the other button out.
  EXPECT_THAT(world.Get<FlatPhysics>().At({6.9f, 0.9f, -7}, 1 << 5), testing::ElementsAre(button));
  EXPECT_EQ(world.Get<FlatPhysics>().At({6.9f, 0.9f, -7}).size(), 2);
  EXPECT_THAT(world.Get<FlatPhysics>().At({6.9f, 1.1f, -7}), testing::IsEmpty());
  button->object->Deactivate();
  // Takes effect without a tick in between.
  EXPECT_THAT(world.Get<FlatPhysics>().At({5, 0, 0}, 1 << 5), testing::IsEmpty());
}
