#include <cstdlib>

#include "SmallHome.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/digging/InteractibleDogDen.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/navigation/TopView.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipePiece.h"

using testing::IsEmpty;
using testing::Not;

/// Three rooms in a row with their floors at height 0. The first two are joined by a pipe that goes both ways, and from
/// the second one a pipe leads to the ceiling of the third, where a den stands.
struct Paths : SmallHome {
  Paths() {
    for (int i = 0; i < 3; ++i) AddRoom(i, {{float(i) * 30, 5, 0}, {12, 5, 8}});
    AddBlock({0, 1, 0}, {1.5f, 1, 2})->Add<NavigationShape>()->box = {{}, {1.5f, 1, 2}};  // a shelf to walk around
    rex = AddDog(1000, {-6, 0.6f, 0});
    rex->Get<LegController>()->bodyFront->SetLocalScale({1, 1, 1});
    twoWay = AddPipe(10, {{12, 2, 0}, {11, 1, 0}}, {{18, 2, 0}, {19, 1, 0}}, WallDirection::RIGHT, WallDirection::LEFT);
    fromAbove =
        AddPipe(11, {{60, 11, 5}, {60, 9, 5}}, {{42, 2, 0}, {41, 1, 0}}, WallDirection::UP, WallDirection::RIGHT);
    den = AddDen(0, {66, 0, -4}, {8850, 8850, 9850});
  }
  ~Paths() override { DenInteriorManager::interiors.clear(); }

  struct End {
    Vector3 segment, entrance;
  };
  CreatedPipe AddPipe(uint64_t uid, End first, End last, WallDirection start, WallDirection end) {
    const Ref<Object> pipe = world.Make("Pipe");
    pipe->Add<BuildObjectInfo>()->UID = uid;
    const auto ends = pipe->Add<Pipe>();
    for (const End& at : {first, last}) {
      const auto piece = world.Make("Entrance", pipe)->Add<PipePiece>();
      piece->object->SetPosition(at.segment);
      piece->entranceCenter = world.Make("Doorstep", pipe);
      piece->entranceCenter->SetPosition(at.entrance);
      ends->createdSegments.push_back(piece);
    }
    const CreatedPipe created{{.wall = start}, {.wall = end}, pipe};
    helper->AddPortalForPipe(created);
    return created;
  }

  Ref<Object> AddDen(uint64_t uid, Vector3 position, Vector3 interior) {
    const Ref<Object> inside = AddRoom(99, {interior + Vector3{0, 2, 0}, {5, 2, 5}});
    const Ref<Object> entrance = world.Make("Entrance", inside);
    entrance->SetPosition(interior + Vector3{-4, 0.2f, 0});
    inside->Add<DogDenInterior>()->entranceTransform = entrance;
    DenInteriorManager::interiors.push_back({0, inside, uid});

    const Ref<Object> den = world.Make("Den");
    den->SetPosition(position);
    den->Add<DogDen>();
    den->Add<InteractibleDogDen>();
    den->Add<PlacedObjectID>()->SetUID(uid);
    registry->RegisterPlaceableObject(den, TagsEnum::DOG_DEN);
    helper->AddPortalForDen(den);
    return den;
  }

  std::vector<PathPosition> PathFrom(Vector3 start, Vector3 goal) {
    const Ref<Object> front = rex->Get<LegController>()->bodyFront;
    rex->SetPosition(rex->Position() + start + Vector3{0, 0.6f, 0} - front->Position());
    return helper->GetPath(rex, goal);
  }
  Ref<Object> Furnish(Vector3 centre, Vector3 half) {
    const Ref<Object> thing = AddBlock(centre, half, Layers::placedPhysicsObjectLayer);
    const auto shape = thing->Add<NavigationShape>();
    shape->box = {{}, half};
    shape->isWalkable = false;
    helper->RebuildImmediate();
    return thing;
  }
  static bool Visits(const std::vector<PathPosition>& path, Vector3 point) {
    return std::ranges::any_of(path, [&](const PathPosition& node) { return (node.position - point).Length() < 0.3f; });
  }
  static std::vector<Vector3> Corners(const std::vector<PathPosition>& path) {
    std::vector<Vector3> corners;
    for (const PathPosition& node : path) corners.push_back(node.position);
    return corners;
  }

  const Ref<NavmeshHelper> helper = Global<NavmeshHelper>();
  Ref<Object> rex, den;
  CreatedPipe twoWay, fromAbove;
};

TEST_F(Paths, LeadThroughRoomsPipesAndDens) {
  const auto around = PathFrom({-6, 0, 0}, {6, 0.5f, 0});
  ASSERT_GE(around.size(), 4) << "round the shelf";
  EXPECT_GT(std::abs(around[1].position.z), 4) << "in a bow, where there is room for it";
  for (const PathPosition& node : around) EXPECT_FALSE(node.denUID);

  const auto there = PathFrom({-6, 0, 0}, {36, 0.5f, 5});
  EXPECT_TRUE(Visits(there, {12, 2, 0})) << "the segment where the dog goes in";
  EXPECT_FALSE(Visits(there, {18, 2, 0}));
  const auto back = PathFrom({36, 0, 5}, {-6, 0.5f, 0});
  EXPECT_TRUE(Visits(back, {18, 2, 0}));
  EXPECT_FALSE(Visits(back, {12, 2, 0}));

  const auto down = PathFrom({36, 0, 5}, {54, 0.5f, 0});
  EXPECT_TRUE(Visits(down, {42, 2, 0}));
  EXPECT_THAT(PathFrom({54, 0, 0}, {36, 0.5f, 5}), IsEmpty()) << "nobody jumps up to the ceiling";

  const Vector3 bed{8853, 8850.5f, 9850};
  const auto home = PathFrom({54, 0, 0}, bed), out = PathFrom({8853, 8850, 9850}, {54, 0.5f, 0});
  const auto Marked = [](const PathPosition& node) { return node.denUID == 0; };
  ASSERT_EQ(std::ranges::count_if(home, Marked), 1) << "on one side only";
  ASSERT_EQ(std::ranges::count_if(out, Marked), 1);
  EXPECT_TRUE(std::ranges::find_if(home, Marked)->exteriorNode);
  EXPECT_FALSE(std::ranges::find_if(out, Marked)->exteriorNode);
  EXPECT_GT((std::ranges::find_if(out, Marked)->position).x, 8000);
  EXPECT_EQ(std::ranges::count_if(PathFrom({8853, 8850, 9850}, {8849, 8850.5f, 9853}), Marked), 0);

  if (const char* folder = std::getenv("PICTURES")) {
    TopView rooms({-14, 0, -10}, {74, 0, 10}), interior({8843, 0, 9843}, {8857, 0, 9857}, 30);
    rooms.DrawGround(world.Get<Navigation>(), 0);
    interior.DrawGround(world.Get<Navigation>(), 8850);
    const std::tuple<const char*, const std::vector<PathPosition>&, Pixel> all[] = {
        {"round the shelf", around, {90, 160, 255, 255}},
        {"two-way pipe", there, {255, 120, 90, 255}},
        {"pipe from above", down, {120, 220, 120, 255}},
        {"into the den", home, {250, 210, 80, 255}}};
    for (const auto& [name, path, color] : all) {
      rooms.DrawPath(Corners(path), color);
      interior.DrawPath(Corners(path), color);
      std::printf("%s:", name);
      for (const PathPosition& node : path)
        std::printf(" (%.1f, %.1f, %.1f)%s", node.position.x, node.position.y, node.position.z,
                    node.denUID ? " den" : "");
      std::puts("");
    }
    rooms.picture.WritePng(std::string(folder) + "/rooms.png");
    interior.picture.WritePng(std::string(folder) + "/den.png");
  }
}

TEST_F(Paths, EndWhereNobodyCanGo) {
  EXPECT_THAT(PathFrom({-6, 0, 0}, {INFINITY, INFINITY, INFINITY}), IsEmpty());
  EXPECT_THAT(PathFrom({-6, 0, 0}, {0, 300, 0}), IsEmpty());
  AddBlock({-6, 4, 4}, {2, 0.1f, 2});
  EXPECT_THAT(PathFrom({6, 0, 0}, {-6, 6, 4}), IsEmpty()) << "the ground does not see a point above a board";

  den->Get<DogDen>()->maxOccupants = 0;
  EXPECT_THAT(PathFrom({54, 0, 0}, {8853, 8850.5f, 9850}), IsEmpty()) << "the den is full";
  EXPECT_THAT(PathFrom({8849, 8850, 9850}, {8853, 8850.5f, 9850}), IsEmpty()) << "also for who is in it";
  helper->RemovePortalForDenUID(0);
  EXPECT_THAT(PathFrom({54, 0, 0}, {8853, 8850.5f, 9850}), IsEmpty());
  helper->RemovePortalForDenUID(0);
  EXPECT_TRUE(Log::Has("Attempting to remove a navmesh portal for den 0 but none exists."));
}

TEST_F(Paths, PipesAtOnePointStayApart) {
  const CreatedPipe twin =
      AddPipe(12, {{12, 2, 0}, {11, 1, 0}}, {{18, 2, 4}, {19, 1, 4}}, WallDirection::RIGHT, WallDirection::LEFT);
  helper->RemovePortalForPipe(twin.pipeRef);
  EXPECT_TRUE(Visits(PathFrom({-6, 0, 0}, {36, 0.5f, 5}), {12, 2, 0})) << "the first pipe is as it was";
  helper->RemovePortalForPipe(twoWay.pipeRef);
  EXPECT_THAT(PathFrom({-6, 0, 0}, {36, 0.5f, 5}), IsEmpty());
  helper->RemovePortalForPipe(twoWay.pipeRef);

  CreatedPipe chimney = twoWay;
  chimney.start.label = chimney.end.label = ConnectorLabel::PLUS_Y;
  helper->AddPortalForPipe(chimney);
  EXPECT_THAT(PathFrom({-6, 0, 0}, {36, 0.5f, 5}), IsEmpty()) << "it opens only above";
}

TEST_F(Paths, LeadPastWhatStandsInAPipesMouth) {
  const auto Doorstep = [&] {
    helper->RebuildImmediate();
    const std::vector<Vector3> path = Corners(PathFrom({6, 0, 0}, {36, 0.5f, 5}));
    const auto inside = std::ranges::find(path, 12, &Vector3::x);
    if (inside == path.begin() || inside == path.end()) return Vector3{};
    EXPECT_NEAR(inside->z, (inside - 1)->z, 0.01f) << "straight ahead";
    return *(inside - 1);
  };
  const Vector3 middle = Doorstep();
  EXPECT_NEAR(middle.x, 11, 0.1f);
  const Ref<Object> lamp = AddBlock({11, 1, 0}, {0.4f, 1, 0.4f});
  lamp->Add<NavigationShape>()->box = {{}, {0.4f, 1, 0.4f}};
  EXPECT_GT(std::abs(Doorstep().z), 1.3f) << "with room for most dogs";
  lamp->Remove();
  world.Tick(0.02f);
  EXPECT_EQ(Doorstep(), middle);
}

TEST_F(Paths, LeadIntoAPipeOnlyThroughIt) {
  const Vector3 inside{12, 2, 0}, doorstep{11, 0, 0};
  EXPECT_FALSE(Visits(PathFrom(doorstep, {-6, 0.5f, 0}), inside)) << "it has just come out";
  EXPECT_FALSE(Visits(PathFrom({-6, 0, 0}, doorstep), inside)) << "its goal lies before the mouth";
  const std::vector<Vector3> through = Corners(PathFrom(doorstep - Vector3{0.1f, 0, 0.1f}, {36, 0.5f, 5}));
  EXPECT_TRUE(std::ranges::is_sorted(through, {}, &Vector3::x));
}

TEST_F(Paths, LeadOutOfAGapButNotIntoIt) {
  for (const Box& fence : {Box{{-9, 1, 6}, {0.2f, 1, 2}}, Box{{-11.1f, 1, 4}, {1, 1, 0.2f}}})
    AddBlock(fence.centre, fence.half)->Add<NavigationShape>()->box = {{}, fence.half};
  helper->RebuildImmediate();
  const Vector3 behind{-10.5f, 0, 6};
  EXPECT_THAT(PathFrom({-6, 0, 0}, behind), IsEmpty());
  const std::vector<Vector3> out = Corners(PathFrom(behind, {6, 0.5f, 0}));
  ASSERT_GT(out.size(), 2u);
  EXPECT_LT((out.front() - behind).Length(), 0.3f);
  EXPECT_GT(out.back().x, 5);
}

TEST_F(Paths, LeadOutThroughFurnitureThatShutsADogInButNeverIn) {
  const Vector3 corner{-12, 0, 8}, goal{6, 0.5f, 0};
  for (const float width : {3.f, 0.4f}) {  // the narrow one has no ground
    Furnish(corner + Vector3{width + 0.2f, 1, -2}, {0.2f, 1, 2});
    Furnish(corner + Vector3{width / 2, 1, -4.2f}, {width / 2 + 0.4f, 1, 0.2f});
    const Vector3 inside = corner + Vector3{width / 2, 0, -2};
    const std::vector<Vector3> out = Corners(PathFrom(inside, goal));
    ASSERT_GE(out.size(), 2u) << width;
    EXPECT_LT((out.front() - inside).Length(), 0.3f) << width;
    EXPECT_THAT(PathFrom(corner + Vector3{5, 0, -2}, inside), IsEmpty()) << width;
  }
  Furnish({-6, 0.5f, -4}, {1.5f, 0.5f, 1.5f});
  EXPECT_LT((PathFrom({-6, 1, -4}, goal).at(0).position - Vector3{-6, 0, -4}).Length(), 0.3f) << "from on top of it";
  helper->RemovePortalForPipe(twoWay.pipeRef);
  EXPECT_THAT(PathFrom({11, 0, 0}, {19, 0.5f, 0}), IsEmpty()) << "a wall is no furniture";
  Furnish({-2, 1, 0}, {0.2f, 1, 8});
  const Vector3 farInPen{-11, 0, -7}, food{6, 0.5f, 6};
  EXPECT_THAT(PathFrom(farInPen, food), IsEmpty()) << "a pen is meant to hold";
  rex->Add<DoggyBrain>()->SetNeed(Need::Hunger, 0);
  EXPECT_THAT(PathFrom(farInPen, food), Not(IsEmpty())) << "but not to starve in";
}

TEST_F(Paths, LeadAStarvingDogIntoAPipeWhoseMouthFurnitureCovers) {
  Furnish({9, 1, 0}, {3, 1, 8});
  const Vector3 food{36, 0.5f, 5};
  EXPECT_THAT(PathFrom({-6, 0, 0}, food), IsEmpty());
  rex->Add<DoggyBrain>()->SetNeed(Need::Hunger, 0);
  EXPECT_TRUE(Visits(PathFrom({-6, 0, 0}, food), {12, 2, 0}));
}

TEST_F(Paths, LeadAStarvingDogToFoodInANookThatIsTooNarrowForAnyGround) {
  Furnish({-11.4f, 1, 6}, {0.2f, 1, 2});
  Furnish({-11.4f, 1, 3.8f}, {0.6f, 1, 0.2f});
  const Vector3 food{-11.8f, 0.1f, 6};
  EXPECT_THAT(PathFrom({-6, 0, 0}, food), IsEmpty());
  rex->Add<DoggyBrain>()->SetNeed(Need::Hunger, 0);
  EXPECT_THAT(PathFrom({-6, 0, 0}, food), Not(IsEmpty()));
}

TEST_F(Paths, LeadAStarvingDogToTheSideOfAFeederThatIsFree) {
  // Boards shut the nook between the feeder and the wall, which has the most room and is nearest to the button.
  const Ref<Object> feeder = Furnish({-7.5f, 1, 0}, {1, 1, 1});
  for (const float side : {-1.8f, 1.8f}) Furnish({-10.2f, 1, side}, {1.9f, 1, 0.2f});
  for (const float side : {-1.3f, 1.3f}) Furnish({-8.4f, 1, side}, {0.1f, 1, 0.4f});
  rex->Add<DoggyBrain>()->SetNeed(Need::Hunger, 0);
  const std::vector<PathPosition> path = helper->GetPathToThing(rex, *feeder, {-8.2f, 1.9f, 0});
  ASSERT_THAT(path, Not(IsEmpty()));
  EXPECT_GT(path.back().position.x, -8);
}

TEST_F(Paths, BurstsOfChangesMakeFewRebuilds) {
  const Navigation& ground = world.Get<Navigation>();
  const int before = ground.BuildCount();
  for (int i = 0; i < 600; ++i) {  // ten seconds
    AddBlock({-8, 0.5f, float(i % 100) * 0.1f - 5}, {0.1f, 0.5f, 0.1f})->Add<NavigationShape>();
    helper->Rebuild();
    Frame();
  }
  EXPECT_EQ(ground.BuildCount() - before, 2);
  AddBlock({8, 0.5f, 0}, {0.1f, 0.5f, 0.1f})->Add<NavigationShape>();
  helper->Rebuild();
  PathFrom({-6, 0, 0}, {6, 0.5f, 0});
  EXPECT_EQ(ground.BuildCount() - before, 3) << "a path does not wait";
}
