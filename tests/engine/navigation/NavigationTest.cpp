#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "Rooms.h"
#include "engine/drawing/meshes/MeshData.h"
#include "engine/resources/Resources.h"

using testing::ElementsAre;

static float Length(const NavigationPath& path) {
  float length = 0;
  for (size_t i = 1; i < path.corners.size(); ++i) length += (path.corners[i] - path.corners[i - 1]).Length();
  return length;
}

/// The least distance in plan between a path and an upright box that is not turned.
static float Clearance(const NavigationPath& path, const Box& box) {
  float least = INFINITY;
  for (size_t i = 1; i < path.corners.size(); ++i)
    for (float share = 0; share <= 1; share += 0.01f) {
      const Vector3 point = Mix(path.corners[i - 1], path.corners[i], share), away = point - box.centre;
      least = std::min(least, std::hypot(std::max(std::abs(away.x) - box.half.x, 0.f),
                                         std::max(std::abs(away.z) - box.half.z, 0.f)));
    }
  return least;
}

TEST(Navigation, BodiesKeepTheirDistance) {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  AddRoom(world, {});
  const Box wall{{0, 1, -2}, {0.5f, 1, 6}};  // leaves a wide way at the back and none at the front
  AddBlock(world, wall.centre, wall.half);
  AddBlock(world, {0, 1, 7}, {0.5f, 1, 1});  // a gap of 2 m, from z = 4 to 6
  navigation.RebuildNow();

  for (const auto& [radius, passes] : {std::pair{0.2f, true}, {0.5f, true}, {0.7f, true}, {1.2f, false}}) {
    const NavigationPath path = navigation.FindPath({-6, 0, -4}, {6, 0, -4}, radius);
    EXPECT_EQ(path.isComplete, passes) << radius;
    if (passes) {
      EXPECT_NEAR(Length(path), 2 * std::hypot(6, 8.5f), 1.5f) << radius;
    } else {
      EXPECT_LT(path.corners.back().x, 0) << "It comes as near as it can get.";
    }
    EXPECT_GE(Clearance(path, wall), std::min(radius, 1.f) - 0.26f) << radius;
  }
  EXPECT_FALSE(navigation.FindPath({0, 0, 60}, {}, 0.5f).isComplete);
  EXPECT_FALSE(navigation.FindPath({5, 0, 0}, {INFINITY, 0, 0}, 0.5f).isComplete);
}

TEST(Navigation, GroundFollowsWhatIsBuilt) {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  for (int i = 0; i < 5; ++i) AddRoom(world, {i * 40.f, 0, 0});
  const Ref<Object> box = AddBlock(world, {0, 1, 0}, {1, 1, 1});
  const Vector3 middle{0, 0, 0}, side{6, 0, 0};
  EXPECT_FALSE(navigation.NearestPoint(side, 0.5f));

  navigation.RequestRebuild();
  int frames = 0;
  for (; navigation.IsRebuilding(); ++frames) {
    EXPECT_FALSE(navigation.NearestPoint(side, 0.5f)) << "The old ground serves until all of the new one is ready.";
    world.Tick(0.02f);
  }
  EXPECT_GT(frames, 5);
  EXPECT_TRUE(navigation.NearestPoint(side, 0.5f));
  EXPECT_FALSE(navigation.NearestPoint(middle, 0.5f));
  EXPECT_EQ(navigation.BuildCount(), 5);

  box->SetPosition(side + Vector3{0, 1, 0});
  for (int i = 0; i < 9; ++i) {
    navigation.RequestRebuild();
    navigation.AddLink({{i * 2.f, 0, 3}, {40, 0, 3}});
    navigation.RebuildNow();
  }
  EXPECT_EQ(navigation.BuildCount(), 6) << "Only what changed is built again.";
  EXPECT_TRUE(navigation.NearestPoint(middle, 0.5f));
  EXPECT_FALSE(navigation.NearestPoint(side, 0.5f));

  box->Deactivate();
  world.TopObjects()[1]->SetLocalScale({});
  world.TopObjects()[2]->Remove();  // at the end of this frame
  navigation.RebuildNow();
  EXPECT_TRUE(navigation.NearestPoint(side, 0.5f));
  EXPECT_FALSE(navigation.NearestPoint({40, 0, 0}, 0.5f));
  EXPECT_FALSE(navigation.NearestPoint({80, 0, 0}, 0.5f));
}

TEST(Navigation, LinksJoinPlacesHoweverFarApart) {
  Home home(0);
  Navigation& navigation = home.navigation;
  navigation.RebuildNow();
  const Vector3 start = home.rooms[7] + Vector3{-8, 0, 0}, inside = home.den + Vector3{-7, 0, 3};

  const NavigationPath path = navigation.FindPath(start, inside, 0.5f);
  ASSERT_TRUE(path.isComplete);
  ASSERT_EQ(path.corners.size(), 4);
  EXPECT_EQ(path.corners[1], home.rooms[7] + (Vector3{4, 0, 4}));
  EXPECT_EQ(path.corners[2], home.den);
  EXPECT_LT((path.corners[3] - inside).Length(), 0.1f);
  EXPECT_TRUE(navigation.FindPath(inside, start, 0.5f).isComplete);

  // Of two ways the cheaper one; a one-way link leads only one way; what is removed leads nowhere.
  const Vector3 low = home.rooms[0], next = home.rooms[1];
  const int shortcut = navigation.AddLink({low + Vector3{2, 0, 0}, next, false, 0.1f});
  EXPECT_EQ(navigation.FindPath(low, next, 0.5f).corners[1], low + (Vector3{2, 0, 0}));
  EXPECT_EQ(navigation.FindPath(next, low, 0.5f).corners[1], next + (Vector3{-11, 0, 5}));
  navigation.RemoveLink(shortcut);
  EXPECT_EQ(navigation.FindPath(low, next, 0.5f).corners[1], low + (Vector3{11, 0, 5}));

  const int oneWay = navigation.AddLink({low, {500, 0, 0}, false});
  AddRoom(home.world, {500, 0, 0});
  navigation.RebuildNow();
  EXPECT_TRUE(navigation.FindPath(low, {505, 0, 0}, 0.5f).isComplete);
  EXPECT_FALSE(navigation.FindPath({505, 0, 0}, low, 0.5f).isComplete);
  EXPECT_TRUE(navigation.IsPath(start, {505, 0, 0}, 0.5f));
  EXPECT_FALSE(navigation.IsPath({505, 0, 0}, low, 0.5f));
  navigation.RemoveLink(oneWay);
  EXPECT_FALSE(navigation.FindPath(low, {505, 0, 0}, 0.5f).isComplete);
  EXPECT_FALSE(navigation.IsPath(low, {505, 0, 0}, 0.5f));
}

TEST(Navigation, FarPlacesAreAsExactAsNearOnes) {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  const Vector3 far{8850, 8850, 9850};
  for (Vector3 room : {Vector3{}, far}) {
    AddRoom(world, room);
    Random chance(3);
    AddFurniture(world, room, 10, chance);
  }
  navigation.RebuildNow();
  Random chance(4);
  for (int i = 0; i < 50; ++i) {
    const Vector3 from{chance.Between(-10, 10), 0, chance.Between(-7, 7)};
    const Vector3 to{chance.Between(-10, 10), 0, chance.Between(-7, 7)};
    const NavigationPath near = navigation.FindPath(from, to, 0.5f),
                         path = navigation.FindPath(far + from, far + to, 0.5f);
    ASSERT_EQ(near.isComplete, path.isComplete);
    ASSERT_EQ(near.isComplete, navigation.IsPath(from, to, 0.5f));
    EXPECT_NEAR(Length(near), Length(path), 0.02f);
  }
}

TEST(Navigation, AWayLeadsRoundTheNearerSideOfATable) {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  AddRoom(world, {});
  AddBlock(world, {1, 1, 2}, {3, 1, 3});
  navigation.RebuildNow();
  for (const auto& [from, to, longest] : {std::tuple{Vector3{5, 0, -1}, Vector3{-6, 0, 0}, 12},
                                          {{-6, 0, -1}, {6, 0, 0}, 13},
                                          {{-6, 0, 6}, {6, 0, 2}, 15}})
    EXPECT_LT(Length(navigation.FindPath(from, to, 0.5f)), longest) << from.x;
}

TEST(Navigation, RampsStepsAndMeshesCanBeWalkedOn) {
  const auto folder = std::filesystem::temp_directory_path() / "navigation-test";
  std::filesystem::create_directories(folder);
  MeshData hill;  // a pyramid of 8 m and 2 m height
  for (Vector3 corner : {Vector3{-4, 0, -4}, {-4, 0, 4}, {4, 0, 4}, {4, 0, -4}, {0, 2, 0}})
    hill.vertices.push_back({.position = corner});
  hill.indices = {0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0, 4};
  std::ofstream(folder / "Hill.mesh", std::ios::binary) << hill.ToBytes();
  Resources::roots.push_back(folder);

  World world;
  Navigation& navigation = world.Get<Navigation>();
  AddBlock(world, {0, -0.5f, 0}, {20, 0.5f, 20});
  AddBlock(world, {10, 1, 0}, {2, 1, 2});                                                           // a platform
  AddBlock(world, {5.5f, 0.9f, 0}, {3, 0.1f, 1})->SetRotation(Quaternion::FromAngles({0, 0, 20}));  // a ramp to it
  AddBlock(world, {-10, 0.1f, 0}, {2, 0.1f, 2});                                                    // a step
  AddBlock(world, {-10, 1, 10}, {2, 1, 2});                                                         // a high block
  const Ref<Object> mound = AddBlock(world, {8, 0, 12}, {});
  mound->Get<NavigationShape>()->mesh = "Hill";
  navigation.RebuildNow();

  const Vector3 start{0, 0, -8};
  for (const auto& [goal, isReached] : {std::pair{Vector3{10, 2, 0}, true},
                                        {Vector3{-10, 0.2f, 0}, true},
                                        {Vector3{-10, 2, 10}, false},
                                        {Vector3{8, 2, 12}, true}}) {
    const NavigationPath path = navigation.FindPath(start, goal, 0.5f);
    EXPECT_EQ(path.isComplete, isReached) << goal.x << " " << goal.z;
    if (isReached) {
      EXPECT_NEAR(path.corners.back().y, goal.y, 0.4f);
    }
  }
  Resources::roots.pop_back();
  std::filesystem::remove_all(folder);
}

TEST(Navigation, PointsAroundACornerShareTheirNearestEdge) {
  World world;
  Navigation& navigation = world.Get<Navigation>();
  const Vector3 far{5000, 0, 5000};
  AddRoom(world, far);
  AddBlock(world, far + Vector3{0, 1, 0}, {2, 1, 2});
  navigation.RebuildNow();
  const Vector3 corner = *navigation.NearestEdge(far + Vector3{3, 0, 3}, 0.5f);
  EXPECT_LT((corner - far - Vector3{2.5f, 0, 2.5f}).Length(), 0.4f);
  EXPECT_EQ(navigation.NearestEdge(far + Vector3{3.4f, 0, 3.3f}, 0.5f), corner);
  EXPECT_NE(navigation.NearestEdge(far + Vector3{3, 0, 0}, 0.5f), corner);
}
