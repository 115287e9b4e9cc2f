#include "SmallHome.h"
#include "core/cheats/CheatEngine.h"
#include "core/registry/RegisterGlobalObject.h"
#include "core/space/NavmeshHelper.h"
#include "core/space/SpotSurvey.h"

TEST_F(SmallHome, BoxesInAndAtEachOther) {
  const Vector3 one{1, 1, 1};
  EXPECT_FALSE(BoundingBoxComponent::CheckBoxBoxIntersect({{}, one}, {{2, 0, 0}, one})) << "they only touch";
  EXPECT_FALSE(BoundingBoxComponent::CheckBoxBoxIntersect({{}, one}, {{1.99995f, 0, 0}, one}));
  EXPECT_TRUE(BoundingBoxComponent::CheckBoxBoxIntersect({{}, one}, {{1.9f, 0, 0}, one}));

  const auto room = AddRoom(0, {{}, {10, 5, 5}})->Get<BoundingBoxComponent>();
  const auto box = AddBlock({9, 0, 0}, one)->Add<BoundingBoxComponent>();
  EXPECT_EQ(box->GetBoxSize(), one);
  EXPECT_TRUE(box->CheckBoxContained(room));
  EXPECT_FALSE(room->CheckBoxContained(box));
  EXPECT_FALSE(box->IsPointInsideBox({10, 0, 0})) << "on its side";
  EXPECT_EQ(box->GetRoomUID(true), 0) << "0 is an id like any other";
  EXPECT_TRUE(box->GetCurrentRoom(true));

  box->object->SetPosition({30, 0, 0});
  EXPECT_EQ(box->GetBoxCenter().x, 9) << "measured once a frame";
  Frame();
  EXPECT_EQ(box->GetRoomUID(true), std::nullopt);
  EXPECT_EQ(box->GetRoomUID(false), 0) << "the nearest room";
  box->MoveInsideObject({{}, {5, 5, 5}}, "a crate");
  EXPECT_FLOAT_EQ(box->GetBoxCenter().x, 3.9f);
  box->MoveInsideObject({{}, {0.5f, 5, 5}}, "a letter box");
  EXPECT_TRUE(Log::Has("Cannot move object: Block (object) inside object: a letter box because it is larger than it."));
}

/// An object that is shrunk to nothing is where it is.
TEST_F(SmallHome, BoxOfNothing) {
  const auto box = AddBlock({3, 4, 5}, {1, 1, 1})->Add<BoundingBoxComponent>();
  box->object->SetLocalScale({});
  EXPECT_EQ(box->GetBoxCenter(), (Vector3{3, 4, 5}));
  EXPECT_EQ(box->GetBoxSize(), Vector3{});
}

TEST_F(SmallHome, FreeSpotsAreFoundFromTheInsideOut) {
  AddRoom(3, {{}, {10, 10, 10}});
  const auto box = AddBlock({}, {1, 1, 1})->Add<BoundingBoxComponent>();
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_EQ(box->GetBoxCenter(), Vector3{}) << "nothing is in the way";

  AddBlock({-0.9f, 0.9f, 0.9f}, {0.05f, 0.05f, 0.05f});
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_EQ(box->GetBoxCenter(), (Vector3{1, -1, -1})) << "the first place of the first shell";

  box->object->SetPosition({});
  AddBlock({0, -5, 0}, {9.5f, 4.9f, 9.5f});
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_EQ(box->GetBoxCenter(), (Vector3{1, 1, -1})) << "the lower half of the room is full";

  box->object->SetPosition({});
  AddBlock({0, 5, 0}, {9.5f, 4.9f, 9.5f});
  EXPECT_FALSE(box->MoveToGoodLocation());
  EXPECT_EQ(box->GetBoxCenter(), Vector3{}) << "all of it is full";
}

TEST_F(SmallHome, TreesGiveWayOnTheFloor) {
  static constexpr int furniture = Layers::placedPhysicsObjectLayer;
  AddRoom(3, {{0, 10, 0}, {10, 10, 10}});
  const Ref<Object> tree = world.Make("Tree");
  tree->tag = Tags::PLANT;
  tree->Add<BoxCollider>()->SetShape({{0, 3, 0}, {2, 2.9f, 2}});
  const auto box = tree->Add<BoundingBoxComponent>();

  const Ref<Object> chair = AddBlock({0, 0.5f, 0}, {0.5f, 0.5f, 0.5f}, furniture);
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_EQ(tree->Position().y, 0);
  EXPECT_FALSE(box->CheckGlobalIntersect(true, true)) << "there is room for its crown, too";

  chair->SetPosition({9, 0.5f, 9});
  tree->SetPosition({0, 5, 0});
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_EQ(tree->Position(), Vector3{}) << "it does not stay in the air";

  AddBlock({-3, 0.5f, 0}, {7, 0.5f, 10}, furniture);
  const Ref<Object> cupboard = AddBlock({8.5f, 0.5f, 0}, {1.5f, 0.5f, 10}, furniture);
  EXPECT_TRUE(box->MoveToGoodLocation());
  EXPECT_NEAR(tree->Position().x, 4.8f, 0.01f) << "its trunk fits between the furniture";
  EXPECT_EQ(tree->Position().y, 0);

  cupboard->SetPosition({5, 0.5f, 0});
  EXPECT_TRUE(box->MoveToGoodLocation()) << "rather in the air than lost";
}

/// The survey settles many places together. It must agree with a cast at each single one.
TEST_F(SmallHome, SurveysAgreeWithCasts) {
  Random chance(11);
  const auto Somewhere = [&] { return Vector3{chance.Between(-4, 4), chance.Between(-4, 4), chance.Between(-4, 4)}; };
  SpotSurvey survey({{}, {0.4f, 0.6f, 3}});
  const Box region = survey.Region(6);
  for (int i = 0; i < 12; ++i) {
    const Ref<Object> thing = world.Make("Thing");
    thing->SetPosition(Somewhere());
    thing->SetRotation(Quaternion::FromAngles(Somewhere() * 45));
    if (i % 3 == 0) thing->Add<BoxCollider>()->SetShape({{0.2f, 0, 0}, {0.3f, 0.8f, 0.5f}});
    if (i % 3 == 1) thing->Add<BallCollider>()->SetShape({0, 0.1f, 0}, 0.6f);
    if (i % 3 == 2) thing->Add<CapsuleCollider>()->SetShape({}, 0.3f, 1.5f);
  }
  for (const Ref<Collider>& near : world.Get<Physics>().CollidersNear(region)) survey.Take(*near, 6);
  int taken = 0;
  for (int i = 0; i < 1000; ++i) {
    const SpotSurvey::Step step{chance.Whole(-6, 7), chance.Whole(-6, 7), chance.Whole(-6, 7)};
    const bool meets = bool(RaycastUtil::GoodBoxcast(world, survey.PlaceAt(step), {}, {}, 0));
    EXPECT_EQ(survey.IsTaken(step), meets) << step[0] << " " << step[1] << " " << step[2];
    taken += meets;
  }
  EXPECT_GT(taken, 200);
  EXPECT_LT(taken, 800);
}

TEST_F(SmallHome, DogsLeaveWallsInOnePiece) {
  AddRoom(1, {{}, {8, 4, 4}});
  const Ref<Object> dog = AddDog(1000, {9, 0, 0});
  AddBlock({5, -2, 0}, {2, 2, 4});
  const auto legs = dog->Get<LegController>();
  EXPECT_TRUE(dog->Get<BoundingBoxComponent>()->MoveToGoodLocation(1));
  const auto Length = [&] { return (legs->bodyFront->Position() - legs->bodyBack->Position()).Length(); };
  EXPECT_NEAR(Length(), 2, 1e-4f);
  EXPECT_FALSE(dog->Get<BoundingBoxComponent>()->CheckGlobalIntersect(true, true));
  world.Get<Physics>().gravity = {};
  for (int i = 0; i < 30; ++i) Frame();
  EXPECT_NEAR(Length(), 2, 0.01f) << "the joint holds";
  EXPECT_LT(legs->bodyFront->Get<Body>()->Velocity().Length(), 0.1f) << "and nothing is torn";
  EXPECT_TRUE(dog->Get<BoundingBoxComponent>()->GetRoomUID(true));
}

/// A grown dog of flesh and blood, with all that the registry gives it.
TEST_F(SmallHome, RealDogsSurviveAWall) {
  for (const char* service : {"services/TextureLoader", "services/ModelLoader"})
    world.Make(Template(service))->Get<RegisterGlobalObject>()->Register(*registry);
  AddRoom(1, {{}, {12, 5, 8}});
  CheatEngine::SpawnDog(1);
  for (int i = 0; i < 100 && dogs->GetAllDogs().empty(); ++i) Frame();
  ASSERT_EQ(dogs->GetAllDogs().size(), 1);
  const Ref<Object> dog = dogs->GetAllDogs()[0];
  EXPECT_TRUE(dogs->GetSaveableDogFromID(registry->GetUIDForObject(dog))->inWorld);
  for (int i = 0; i < 120; ++i) Frame();

  const auto Gap = [&] {
    float widest = 0;
    for (const Ref<Joint>& joint : dog->GetAllBelow<Joint>())
      widest = std::max(widest, (joint->Anchor() - joint->ConnectedAnchor()).Length());
    return widest;
  };
  const float before = Gap();
  dog->SetPosition({12.5f, 0, 0});
  Frame();
  const auto box = dog->Get<BoundingBoxComponent>();
  EXPECT_TRUE(box->CheckStageIntersect(true));
  EXPECT_TRUE(box->MoveToGoodLocation(1));
  EXPECT_FALSE(box->CheckGlobalIntersect(true, true));
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_TRUE(box->GetRoomUID(true));
  EXPECT_LT(Gap(), before + 0.1f) << "no joint is torn";
  EXPECT_EQ(dogs->GetAllDogs().size(), 1);

  const auto helper = Global<NavmeshHelper>();
  helper->Rebuild();
  const auto path = helper->GetPath(dog, {-9, -4, 6});
  ASSERT_GE(path.size(), 2) << "it can walk on from there";
  EXPECT_LT((path.back().position - Vector3{-9, -5, 6}).Length(), 1);

  dog->SetPosition({0, -300, 0});  // and it comes back from anywhere
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_TRUE(dog && box->GetRoomUID(true));
  EXPECT_LT(Gap(), before + 0.1f);
}

TEST_F(SmallHome, CastsSeeWhatTheyAreFor) {
  AddBlock({0, -1, 0}, {5, 1, 5}, Layers::stageLayer);
  const Ref<Object> hidden = AddBlock({0, 2, 0}, {1, 1, 1}, Layers::ignoreRaycastLayer);
  AddBlock({0, 5, 0}, {1, 1, 1}, Layers::triggerLayer);
  const Vector3 above{0, 9, 0}, down{0, -1, 0};
  EXPECT_EQ(RaycastUtil::GoodRaycast(world, above, down, 20)->object, hidden);
  EXPECT_NEAR(RaycastUtil::StageRaycast(world, above, down, 20)->distance, 9, 1e-3f);
  EXPECT_FALSE(RaycastUtil::StageRaycast(world, above, down, 8));
  Hit hits[8];
  EXPECT_EQ(RaycastUtil::GoodRaycastAllNonAlloc(world, above, down, 20, hits), 2);
  const auto count = RaycastUtil::GoodRaycastAllNonAlloc(world, above, down, hits);
  EXPECT_EQ(count, 2) << "another two";
  EXPECT_NE(RaycastUtil::GetClosestHitIgnoringObjects({hits, count}, above, {})->object, hidden);
  EXPECT_TRUE(RaycastUtil::ObjectDraggingCheckBox(world, {{}, {1, 1, 1}}, {}));
  EXPECT_EQ(ObjectUtil::GetStageHitpoint(world, {1, 0, 1}), (Vector3{1, 0, 1})) << "from the very floor";
}
