#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/drawing/meshes/Shapes.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

struct BodyTest : testing::Test {
  World world;

  Body& AddBox(Vector3 place, float half = 0.5f) {
    const Ref<Object> object = world.Make("Box");
    object->SetPosition(place);
    object->Add<BoxCollider>()->SetShape({{}, {half, half, half}});
    return *object->Add<Body>();
  }
  void AddFloor() { world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}}); }
  void Play(
      float seconds, const std::function<void()>& eachStep = [] {}) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) eachStep(), world.Tick(0.02f);
  }
};

TEST_F(BodyTest, FallsAsTheFormulaSaysAndIsDrawnBetweenSteps) {
  const Body& box = AddBox({});
  Play(1);
  EXPECT_NEAR(box.Velocity().y, -29.43f, 0.1f);
  EXPECT_NEAR(box.Position().y, -0.5f * 29.43f, 0.1f);
  const float before = box.Position().y;
  world.Tick(0.03f);  // one step and a half
  EXPECT_NEAR(box.object->Position().y, Mix(before, box.Position().y, 0.5f), 1e-3f);
  EXPECT_LT(box.Position().y, before - 0.5f);
}

TEST_F(BodyTest, RestsOnTheFloorAndWakesWhenItIsGone) {
  AddFloor();
  const Body& box = AddBox({0, 3, 0});
  Play(6);
  EXPECT_NEAR(box.object->Position().y, 0.5f, 0.002f);
  EXPECT_TRUE(box.IsAsleep());
  world.Find("Floor")->Remove();
  Play(1);
  EXPECT_LT(box.Position().y, -5);
}

/// Things pop up from size zero, frame by frame, while they fall or stand.
TEST_F(BodyTest, FollowsItsSize) {
  AddFloor();
  const Ref<Object> pivot = world.Make("Pivot");
  pivot->SetPosition({9, 20, 0});
  Body &standing = AddBox({0, 0.6f, 0}), &below = AddBox({9, 21, 0}), &alone = AddBox({5, 20, 0});
  below.object->AttachTo(pivot);
  pivot->SetLocalScale({});
  Play(0.2f);
  EXPECT_EQ(below.Position(), (Vector3{9, 20, 0}));  // what has no size stands still
  for (int i = 1; i <= 100; ++i) {
    const float size = 0.02f * i;
    standing.object->SetLocalScale({size, size, size});
    alone.object->SetLocalScale({size, size, size});
    pivot->SetLocalScale(Vector3{1, 1, 1} * (size / 2));
    world.Tick(0.006f);
  }
  EXPECT_NEAR(alone.Position().y, 20 - 0.5f * 29.43f * 0.8f * 0.8f, 0.5f);
  EXPECT_TRUE(below.Position().IsFinite());
  Play(3);
  EXPECT_NEAR(standing.Position().y, 1, 0.01f);
  EXPECT_FLOAT_EQ(standing.mass, 1);
  EXPECT_NEAR(below.Position().y, 0.5f, 0.01f);
}

TEST_F(BodyTest, RefusesWhatIsNotANumber) {
  Log::isPrinted = false;
  AddFloor();
  Body& box = AddBox({0, 0.5f, 0});
  Physics& physics = world.Get<Physics>();
  for (const float bad : {NAN, INFINITY, -INFINITY}) {
    const Vector3 all{bad, bad, bad};
    box.AddForce(all);
    box.AddForceAt({1, 0, 0}, all);
    box.AddTorque(all, Axes::Own);
    box.AddImpulse(all);
    box.AddExplosion(bad, all, bad, bad);
    box.SetVelocity(all);
    box.SetAngularVelocity(all);
    box.SetCentreOfMass(all);
    box.SetInertia({all, {bad, 0, 0, 0}});
    box.MoveTo(all, {bad, 0, 0, 1});
    box.mass = box.drag = box.angularDrag = box.maxSpin = box.maxTorque = bad;
    physics.gravity = all;
    box.object->SetPosition(all);
    box.object->Get<BoxCollider>()->SetShape({all, {0.5f, 0.5f, 0.5f}});
    box.object->Get<BoxCollider>()->material.staticFriction = bad;
    box.object->Get<BoxCollider>()->material.bounce = bad;
    Joint& joint = *box.object->Add<Joint>();
    joint.settings.anchor = all;
    joint.settings.yDrive.spring = joint.settings.lowAngularXLimit.limit = bad;
    Play(0.1f);
    joint.Remove();
    Play(0.1f);
    EXPECT_NEAR((box.Position() - Vector3{0, 0.5f, 0}).Length(), 0, 0.02f) << bad;
    EXPECT_TRUE(box.object->Position().IsFinite());
  }
  EXPECT_TRUE(Log::Has("The body of \"Box\" was given a force that is not a number."));
  Log::isPrinted = true;

  box.AddImpulse({0, 3e38f, 0});  // a number, but one that leads out of the world
  box.AddTorque({3e38f, 0, 0});
  Play(1);
  EXPECT_TRUE(box.Position().IsFinite());
  EXPECT_TRUE(box.Velocity().IsFinite());
}

TEST_F(BodyTest, StopsAtThinWallsWhenAskedTo) {
  world.Make("Wall")->Add<BoxCollider>()->SetShape({{0, 0, 0}, {0.02f, 50, 50}});
  Body &fast = AddBox({-5, 0, 0}, 0.1f), &careless = AddBox({-5, 0, 3}, 0.1f), &ghost = AddBox({-5, 0, 6}, 0.1f);
  fast.detection = ghost.detection = Detection::Continuous;
  world.Get<Physics>().Ignore(*ghost.object->Get<Collider>(), *world.Find("Wall")->Get<Collider>());
  ghost.SetVelocity({300, 0, 0});
  fast.SetCentreOfMass({0, -0.05f, 0});
  fast.SetVelocity({300, 0, 0});
  careless.SetVelocity({300, 0, 0});
  Play(0.5f);
  EXPECT_LT(fast.Position().x, 0);
  EXPECT_GT(careless.Position().x, 10);
  EXPECT_GT(ghost.Position().x, 10);
}

/// From any angle. Nothing would push it out again, for a mesh is hollow.
TEST_F(BodyTest, StaysOutsideOfAMeshThatItIsThrownAt) {
  const MeshData mesh = Shapes::RoundBox({1, 1, 1}, 0.1f);
  std::vector<std::pair<MeshCollider*, Body*>> thrown;
  for (int i = 0; i < 100; ++i) {
    const Ref<Object> block = world.Make("Block");
    block->SetPosition({0, 0, 10.f * i});
    block->Add<MeshCollider>()->SetShape(mesh);
    Body& disc = AddBox({-3, 0.5f, 10.f * i});
    disc.object->Get<BoxCollider>()->SetShape({{}, {0.5f, 0.05f, 0.5f}});
    disc.object->SetRotation(Quaternion::FromAngles({7.f * i, 11.f * i, 13.f * i}));
    disc.detection = Detection::Continuous;
    disc.SetVelocity({25, 0, 0});
    thrown.emplace_back(block->Get<MeshCollider>().Get(), &disc);
  }
  Play(0.5f);
  for (const auto& [block, disc] : thrown) EXPECT_FALSE(Physics::DoesMeet(*block, {disc->Position()}));
}

/// As when furniture of two boxes has grown around it.
TEST_F(BodyTest, IsPressedOutOfSolids) {
  AddFloor();
  std::vector<std::pair<const Body*, Vector3>> things;
  for (int i = 0; i < 20; ++i) {
    const Vector3 place{0, 0, 10.f * i};
    const Ref<Object> chair = world.Make("Chair");
    chair->SetPosition(place);
    chair->Add<BoxCollider>()->SetShape({{0, 0.5f, 0}, {1, 0.5f, 1}});
    chair->Add<BoxCollider>()->SetShape({{0.7f, 1, 0}, {0.3f, 1, 1}});
    Body& thing = AddBox(place + Vector3{-0.7f + 0.07f * i, 0.6f, 0.3f}, 0.2f);
    thing.detection = Detection::Continuous;
    things.emplace_back(&thing, place);
  }
  Play(3);
  for (const auto& [thing, place] : things) {
    const Vector3 at = thing->Position() - place;
    EXPECT_TRUE(std::abs(at.x) > 1 || std::abs(at.z) > 1 || at.y > 1) << at.x << ' ' << at.y << ' ' << at.z;
  }
}

TEST_F(BodyTest, KinematicOnesPushAndDragButNeverGiveWay) {
  AddFloor();
  Body &hand = AddBox({0, 0.5f, 0}), &pushed = AddBox({1.1f, 0.5f, 0}), &dragged = AddBox({0, 3, 0});
  hand.isKinematic = true;
  Joint& joint = *dragged.object->Add<Joint>();
  joint.settings = JointSettings::Fixed(&hand);
  Play(5);
  EXPECT_TRUE(dragged.IsAsleep());
  for (int i = 1; i <= 50; ++i) {
    hand.MoveTo({0.04f * i, 0.5f, 0});
    world.Tick(0.02f);
    EXPECT_NEAR(hand.Position().x, 0.04f * i, 1e-5f);
  }
  EXPECT_NEAR(hand.Velocity().x, 2, 0.01f);
  EXPECT_GT(pushed.Position().x, 2.95f);
  EXPECT_NEAR(dragged.Position().x, 2, 0.05f);
  EXPECT_NEAR(dragged.Position().y, 3, 0.05f);
}

TEST_F(BodyTest, WeighsWhatItsShapesDoUntilToldOtherwise) {
  Body& box = AddBox({});
  box.mass = 6;
  box.usesGravity = false;
  Play(0.02f);
  EXPECT_NEAR(box.CurrentInertia().moments.x, 1, 0.01f);  // mass / 6 for a cube of 1 m
  box.SetCentreOfMass(box.CentreOfMass() + Vector3{0, -0.45f, 0});
  EXPECT_NEAR(box.CurrentInertia().moments.x, 1, 0.01f);
  EXPECT_EQ(box.Position(), Vector3{});

  box.AddImpulse({6, 0, 0});  // at the centre of mass: no spin
  Play(0.1f);
  EXPECT_NEAR(box.AngularVelocity().Length(), 0, 1e-4f);
  EXPECT_NEAR(box.Position().x, 0.1f, 1e-3f);
  box.AddImpulseAt({6, 0, 0}, box.Position());  // at the middle, above it
  EXPECT_NEAR(box.AngularVelocity().z, -2.7f, 0.01f);

  box.object->Add<BoxCollider>()->SetShape({{2, 0, 0}, {0.5f, 0.5f, 0.5f}});
  box.ResetCentreOfMass();
  EXPECT_NEAR((box.CentreOfMass() - Vector3{1, 0, 0}).Length(), 0, 1e-3f);
  const Vector3 moments = box.CurrentInertia().moments;
  EXPECT_NEAR(std::max({moments.x, moments.y, moments.z}), 1 + 6, 0.1f);
}

TEST_F(BodyTest, KeepsItsCapsAndLocks) {
  Body &spun = AddBox({}), &weak = AddBox({5, 0, 0}), &locked = AddBox({10, 0, 0});
  for (Body* body : {&spun, &weak, &locked}) body->angularDrag = 0;
  spun.maxSpin = 15;
  weak.maxSpin = 1000;
  weak.maxTorque = 2;
  locked.lockedPosition.y = locked.lockedRotation.x = true;
  Play(0.5f, [&] {
    for (Body* body : {&spun, &weak, &locked}) {
      body->AddTorque({100, 0, 0});
      body->AddTorque({0, 1, 0});
    }
  });
  EXPECT_NEAR(spun.AngularVelocity().Length(), 15, 0.01f);
  EXPECT_NEAR(weak.AngularVelocity().Length(), 2 * 0.5f * 6, 0.1f);
  EXPECT_FLOAT_EQ(locked.Position().y, 0);
  EXPECT_NEAR(locked.AngularVelocity().x, 0, 1e-5f);
  EXPECT_GT(locked.AngularVelocity().y, 2);
}

TEST_F(BodyTest, TwoRunsGiveTheSameBits) {
  const auto Run = [] {
    World world;
    world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
    std::vector<Ref<Body>> bodies;
    for (int i = 0; i < 60; ++i) {
      const Ref<Object> object = world.Make("Box");
      object->SetPosition({world.random.Between(-2.f, 2.f), 1 + i * 0.7f, world.random.Between(-2.f, 2.f)});
      if (i % 3) object->Add<BoxCollider>();
      else object->Add<CapsuleCollider>();
      bodies.push_back(object->Add<Body>());
      if (i % 5 == 0) continue;
      object->Add<Joint>()->settings = JointSettings::Spring(bodies[i - 1], 200, 5);
    }
    for (int i = 0; i < 300; ++i) {
      if (i == 100) bodies[20]->object->Remove();
      world.Tick(0.02f);
    }
    std::string bits;
    for (const Ref<Body>& body : bodies) {
      if (!body) continue;
      const Vector3 place = body->object->Position();
      bits.append(reinterpret_cast<const char*>(&place), sizeof place);
    }
    return std::hash<std::string>()(bits);
  };
  EXPECT_EQ(Run(), Run());
}

TEST_F(BodyTest, AMeshThatGetsABodyIsSolid) {
  World world;
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -0.5f, 0}, {20, 0.5f, 20}});
  const Ref<Object> stone = world.Make("Stone");
  stone->SetPosition({0, 8, 0});
  stone->Add<MeshCollider>()->SetShape(Shapes::RoundBox({0.5f, 0.5f, 0.5f}, 0.1f));
  stone->Add<Body>();  // until now it was scenery, of which only the skin counts
  for (int i = 0; i < 150; ++i) world.Tick(0.02f);
  EXPECT_NEAR(stone->Position().y, 0.5f, 0.02f);
}

/// Numbers as a damaged save may hold them: each is finite, but what lies below is at no place.
TEST_F(BodyTest, TheWorldGoesOnWithBodiesThatAreNowhere) {
  const Ref<Object> top = world.Make("Top"), middle = world.Make("Middle", top), child = world.Make("Child", middle);
  middle->SetLocalPosition({0.1f, 0.2f, 0.3f});
  middle->Add<Body>();
  child->Add<Body>();
  Play(0.02f);
  top->SetLocalRotation({0, 0.8f, 1e15f, 0.5f});
  Play(0.02f);
  middle->SetLocalPosition({0, 1e10f, 0});
  top->SetLocalScale({1, 1e30f, 1});
  Play(0.04f);
  AddFloor();
  const Body& box = AddBox({0, 2, 0});
  Play(2);
  EXPECT_NEAR(box.Position().y, 0.5f, 0.05f);
}
