#include <gmock/gmock.h>

#include "engine/drawing/meshes/MeshData.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

using testing::UnorderedElementsAre;

struct CastTest : testing::Test {
  World world;
  Physics& physics = world.Get<Physics>();

  template <class T>
  T& Add(const char* name, Vector3 place, int layer = 0) {
    const Ref<Object> object = world.Make(name);
    object->SetPosition(place);
    object->layer = layer;
    return *object->Add<T>();
  }
  static std::vector<std::string> Names(std::span<const Hit> hits) {
    std::vector<std::string> names;
    for (const Hit& hit : hits) names.push_back(hit.object->name);
    return names;
  }
  CastTest() {
    Add<BoxCollider>("floor", {}).SetShape({{0, -5, 0}, {100, 5, 100}});
    Add<BallCollider>("ball", {0, 3, 0}, 7);
    Add<CapsuleCollider>("capsule", {0, 6, 0});
    Add<BoxCollider>("hidden", {0, 8, 0}, 2);
    Add<BoxCollider>("zone", {0, 4.5f, 0}, 5).MakeTrigger();
  }
};

TEST_F(CastTest, RaysMeetAllOnTheirWay) {
  Hit hits[10];
  const auto Cast = [&](Seen seen) { return Names({hits, physics.CastRay({0.1f, 10, 0}, {0, -20, 0}, hits, seen)}); };
  EXPECT_THAT(Cast({}), UnorderedElementsAre("floor", "ball", "capsule", "zone"));
  EXPECT_THAT(Cast({.triggers = false}), UnorderedElementsAre("floor", "ball", "capsule"));
  EXPECT_THAT(Cast({.layers = 1u << 2 | 1u << 7}), UnorderedElementsAre("hidden", "ball"));
  EXPECT_EQ(physics.CastRay({0, 10, 0}, {0, -20, 0}, std::span(hits, 2)), 2);

  const auto nearest = physics.NearestOnRay({0, 10, 0}, {0, -20, 0}, {.layers = 1u << 7});
  ASSERT_TRUE(nearest);
  EXPECT_NEAR(nearest->distance, 6.5f, 1e-5f);
  EXPECT_NEAR(nearest->point.y, 3.5f, 1e-5f);
  EXPECT_NEAR(nearest->normal.y, 1, 1e-5f);
  EXPECT_FALSE(physics.NearestOnRay({0, 3, 0}, {0, 1, 0}, {.layers = 1u << 7}));  // from inside

  Collider& ball = *world.Find("ball")->Get<Collider>();
  EXPECT_TRUE(physics.CastRayAt(ball, {0, 10, 0}, {0, -20, 0}));
  EXPECT_FALSE(physics.CastRayAt(ball, {2, 10, 0}, {0, -20, 0}));
  world.Find("ball")->SetLocalScale({6, 6, 6});  // seen at once
  EXPECT_TRUE(physics.CastRayAt(ball, {2, 10, 0}, {0, -20, 0}));
}

TEST_F(CastTest, AMeshIsSolidAndAsSteepAsItLooks) {
  MeshCollider& roof = Add<MeshCollider>("roof", {0, 20, 0});
  MeshData pyramid;
  for (const Vector3 corner : {Vector3{-1, 0, -1}, {1, 0, -1}, {1, 0, 1}, {-1, 0, 1}, {0, 1, 0}})
    pyramid.vertices.push_back({corner, {}});
  pyramid.indices = {0, 1, 2, 0, 2, 3, 1, 0, 4, 2, 1, 4, 3, 2, 4, 0, 3, 4};
  roof.SetShape(pyramid);
  roof.object->SetLocalScale({4, 8, 4});
  const auto hit = physics.NearestOnRay({2, 40, 0}, {0, -20, 0});
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->point.y, 24, 1e-4f);
  EXPECT_NEAR(hit->normal.y / hit->normal.x, 0.5f, 1e-4f);
  EXPECT_TRUE(Physics::DoesMeet(roof, {{0, 22, 0}, {0.1f, 0.1f, 0.1f}}));
  EXPECT_FALSE(Physics::DoesMeet(roof, {{3, 26, 0}, {0.1f, 0.1f, 0.1f}}));
  EXPECT_FALSE(physics.CastRayAt(roof, {0, 22, 0}, {0, 20, 0}));  // from inside, as with other shapes
}

TEST_F(CastTest, BoxesMeetWhatTheyStartInAndWhatIsOnTheirWay) {
  Hit hits[10];
  const auto Sweep = [&](Vector3 from, Vector3 way, Quaternion rotation = {}) {
    return Names({hits, physics.SweepBox({from, {0.4f, 0.4f, 0.4f}}, rotation, way, hits, {.triggers = false})});
  };
  EXPECT_THAT(Sweep({0, 3, 0}, {}), UnorderedElementsAre("ball"));
  EXPECT_THAT(Sweep({0, 3, 0}, {0, -4, 0}), UnorderedElementsAre("ball", "floor"));
  EXPECT_THAT(Sweep({0, 3, 0}, {0, 4, 0}), UnorderedElementsAre("ball", "capsule"));
  EXPECT_THAT(Sweep({0, 0.5f, 0}, {}), UnorderedElementsAre());
  EXPECT_THAT(Sweep({0, 0.5f, 0}, {}, Quaternion::About({0, 0, 1}, 45)), UnorderedElementsAre("floor"));
  EXPECT_NEAR(physics.NearestToBox({{50, 3, 0}, {0.5f, 0.5f, 0.5f}}, {}, {0, -9, 0})->distance, 2.5f, 0.01f);
  EXPECT_NEAR(physics.NearestToBall({50, 3, 0}, 0.5f, {0, -9, 0})->distance, 2.5f, 0.01f);
  EXPECT_THAT(Names({hits, physics.SweepBall({0, 4.5f, 0}, 1.1f, {}, hits)}),
              UnorderedElementsAre("ball", "capsule", "zone"));
}

TEST_F(CastTest, HitsNameThePartOfABody) {
  const Ref<Object> dumbbell = world.Make("dumbbell");
  dumbbell->SetPosition({20, 5, 0});
  dumbbell->Add<Body>()->isKinematic = true;
  for (const float side : {-1.f, 1.f}) {
    const Ref<Object> end = world.Make(side < 0 ? "left" : "right", dumbbell);
    end->SetLocalPosition({side, 0, 0});
    end->Add<BallCollider>();
  }
  const auto hit = physics.NearestOnRay({21, 10, 0}, {0, -9, 0});
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->object->name, "right");
  EXPECT_EQ(hit->body, dumbbell->Get<Body>());
}

TEST_F(CastTest, BoundsAreKnownWhileAColliderIsSwitchedOff) {
  BoxCollider& box = Add<BoxCollider>("box", {30, 1, 0});
  for (const bool isOn : {true, false}) {
    box.Enable(isOn);
    box.object->SetPosition({40.f + isOn, 1, 0});
    box.object->SetRotation(Quaternion::About({0, 1, 0}, 45));
    box.object->SetLocalScale({2, 2, 2});
    EXPECT_NEAR(box.Bounds().centre.x, 40.f + isOn, 1e-4f);
    EXPECT_NEAR(box.Bounds().half.x, std::sqrt(2.f), 0.01f);
    EXPECT_NEAR(box.NearestOnBounds({40, 100, 0}).y, 2, 0.01f);
  }
}
