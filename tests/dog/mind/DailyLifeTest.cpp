// Mind, acts and things together: what a player sees dogs do.
#include "dog/actions/digestion/Eatable.h"
#include "dog/actions/objects/ReservableObject.h"
#include "dog/actions/toys/InteractableTV.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/TightSpot.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/Minds.h"
#include "engine/navigation/NavigationShape.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipePiece.h"

namespace {

/// The dog does nothing but what it is told, unless a test lets it.
struct DailyLife : Minds {
  DailyLife() { ai->SetEnabled(false); }

  Ref<DogAI> Companion(Vector3 place, SaveableDogPersonality nature = {}) {
    const Ref<DogAI> other = Adopt(place, nature)->Get<DogAI>();
    other->SetEnabled(false);
    return other;
  }
  Ref<Object> Furnish(const std::string& machine, Vector3 place) {
    const Ref<Object> placed = world.Make(Template("things/Machines/" + machine), place);
    placed->Add<PlacedObjectID>()->SetUID(++placedCount);
    if (const auto tagged = placed->Get<RegisterTaggedObject>()) tagged->ManualRegister(true);
    Frame();
    Global<NavmeshHelper>()->RebuildImmediate();
    return placed;
  }
  /// Both are sent to one piece of food.
  Ref<Object> SetTableFor(DogAI& other) {
    const Ref<Object> food = Spawn(kibble, {-6.5f, 0.5f, 0});
    food->Get<Eatable>()->SetBitesLeft(14);
    Wait(1);
    ai->SetEnabled(true);
    for (DogAI* each : {ai.Get(), &other}) {
      each->Brain().SetNeed(Need::Hunger, 0.55f);
      EXPECT_TRUE(each->TryRunIndicatorBehavior(IndicatorAction::DOG_EAT, food));
    }
    return food;
  }
  Ref<Collider> AddBoard(Vector3 place, Vector3 half) {
    const Ref<Object> board = world.Make("Board");
    board->layer = Layers::placedPhysicsObjectLayer;
    board->SetPosition(place + Vector3{0, 1.3f, 0});
    const Ref<BoxCollider> collider = board->Add<BoxCollider>();
    collider->SetShape({{}, half});
    return collider;
  }
  std::vector<Ref<Collider>> FenceIn(float half = 0.2f) {
    std::vector<Ref<Collider>> fences;
    for (const float side : {-1.8f - half, 1.8f + half}) {
      fences.push_back(AddBoard({side, 0, 0}, {half, 1, 2.4f}));
      fences.push_back(AddBoard({0, 0, side}, {2.4f, 1, half}));
    }
    return fences;
  }
  Ref<Object> Held() const { return dog->Get<MouthController>()->GetCarriedObject(); }
  Vector3 Chest() const { return dog->Get<LegController>()->bodyFront->Position(); }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  uint64_t placedCount = 0;
};

TEST_F(DailyLife, ASleeperSnoresUntilABarkWakesIt) {
  const Ref<DogAI> barker = Companion({0, 0, 5});
  brain->SetNeed(Need::Energy, 0.2f);
  ASSERT_TRUE(Force("SelfSleep"));
  EXPECT_TRUE(Until([&] { return dog->Get<DogNoises>()->IsVocalizationPlaying("dog_snore"); }, 50));
  for (int speech = 0; speech < 3 && brain->IsSleeping(); ++speech) {
    brain->SetNeed(Need::Energy, 0.2f);
    ASSERT_TRUE(barker->TryRunIndicatorBehavior(IndicatorAction::DOG_SELF_SPEAK));
    Wait(6);
  }
  EXPECT_FALSE(brain->IsSleeping());
  EXPECT_LT(brain->GetCurrentAnger(), 0.95f);
}

TEST_F(DailyLife, ASleeperThatIsToldToSitSitsUp) {
  ASSERT_TRUE(Force("SelfSleep"));
  Wait(4);
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_SELF_SIT));
  Wait(3.5f);
  EXPECT_EQ(Doing(), "Sit");
  EXPECT_TRUE(dog->Get<LegController>()->IsValidRotation());
}

TEST_F(DailyLife, FriendsShareAMealToTheLastBite) {
  const Ref<DogAI> other = Companion({-10, 0, 0}, {.socialPersonality = SocialPersonalityType::SOCIAL});
  brain->personality.socialPersonality = SocialPersonalityType::SOCIAL;
  const Ref<Object> food = SetTableFor(*other);
  EXPECT_TRUE(Until([&] { return food->Get<InteractableBase>()->GetUseList().size() == 2; }, 10));
  EXPECT_TRUE(Until([&] { return !food; }, 15));
  EXPECT_TRUE(Until([&] { return bool(world.Find("SurpriseParticles")); }, 1)) << "one of them had the last bite";
  EXPECT_GT(std::min(brain->GetCurrentHunger(), other->Brain().GetCurrentHunger()), 0.6f);
}

TEST_F(DailyLife, AMeanDogGrowlsAtWhoeverJoinsItsMeal) {
  brain->personality.nicenessPersonality = NicenessPersonalityType::MEAN;
  SetTableFor(*Companion({-10, 0, 0}, {.socialPersonality = SocialPersonalityType::SOCIAL}));
  EXPECT_TRUE(Until([&] { return dog->Get<DogNoises>()->IsVocalizationPlaying("dog_growl"); }, 15)) << Doing();
}

TEST_F(DailyLife, TooMuchCakeComesBackUp) {
  for (int cake = 0; cake < 2 && !brain->CanBarf(); ++cake) {
    const Ref<Object> food = Spawn("Items/Food/Cake", {-5, 0.5f, 0});
    Wait(1);
    ASSERT_TRUE(Force("EatFood_Standard", food));
    Until([&] { return brain->CanBarf() || !food; }, 30);
  }
  ai->SetEnabled(true);
  EXPECT_TRUE(Until([&] { return Doing() == "Barf"; }, 1)) << Doing();
  Wait(2);
  EXPECT_LT(brain->GetCurrentHunger(), 0.9f);
  EXPECT_FALSE(brain->CanBarf());
}

TEST_F(DailyLife, ATurnDoesNotOutliveItsBehavior) {
  TurnInPlace& turn = *dog->Get<TurnInPlace>();
  const Ref<Object> farAway = world.Make("Far away");
  farAway->SetPosition({0, 0, 100});
  turn.RequestTurn(farAway);
  ASSERT_TRUE(turn.IsTurning() && !turn.IsDoingPlantedTurn());
  ASSERT_TRUE(Force("Sit"));
  EXPECT_FALSE(Until([&] { return turn.IsTurning(); }, 4));
}

TEST_F(DailyLife, AYoungDogLosesAToothInAHundredBites) {
  brain->LoadDogAgeFromSavedDog(DogAge::CHILD, 0, {}, {});
  const auto TeethLostWithMouth = [&](int picture) {
    dog->Get<FaceController>()->UpdateMouthByIndex(picture);
    for (int bite = 0; bite < 1000; ++bite) dog->Get<MouthController>()->TryTeething();
    Frame();
    return registry->GetAllObjectsForTag(TagsEnum::TOY).size();
  };
  EXPECT_EQ(TeethLostWithMouth(1), 0) << "that one has none";
  EXPECT_NEAR(TeethLostWithMouth(0), 10, 8);
}

TEST_F(DailyLife, AToyIsCarriedThroughTheRoom) {
  const Ref<Object> toy = Spawn(bone, {-5, 0.5f, 0});
  Wait(1);
  for (int parade = 0; parade < 5; ++parade) {
    ASSERT_TRUE(Force("GrabObject", toy));
    ASSERT_TRUE(Until([&] { return Doing().empty(); }, 60));
    EXPECT_EQ(Held(), toy) << parade;
  }
}

/// It would be carried off to the next room, and come back for it again and again.
TEST_F(DailyLife, AStrollNeverEndsInAPipe) {
  const Ref<Object> pipe = world.Make(Template("home/pipes/Pipe"), Vector3{9, 4.25f, 0});
  pipe->Get<Pipe>()->segments = {PipeSegmentType::Right, PipeSegmentType::Right};
  Frame();
  for (int stroll = 0; stroll < 40; ++stroll) {
    ASSERT_TRUE(Force("AimlessPlod"));
    Frame();
    ASSERT_FALSE(dog->Get<WalkController>()->GetPath().empty());
    const Vector3 goal = dog->Get<WalkController>()->GetPath().back().position;
    EXPECT_FALSE(goal.x > 4 && std::abs(goal.z) < 4) << goal.x << " " << goal.z;
  }
}

TEST_F(DailyLife, ADogThatIsHeldUpKeepsWhatItIsToCarry) {
  const Ref<Object> toy = Spawn(bone, {-5, 0.5f, 0});
  Wait(1);
  ASSERT_TRUE(Force("GrabObject", toy));
  ASSERT_TRUE(Until([&] { return Held() == toy; }, 30));
  dog->Get<LegController>()->bodyFront->Get<Body>()->isKinematic = true;
  Wait(4);
  EXPECT_EQ(Held(), toy);
  EXPECT_EQ(Doing(), "GrabObject");
}

/// Where it stands is at the edge of what counts as headway: a step, and it has made some.
TEST_F(DailyLife, AWalkOnTheSpotIsGivenUpHoweverFarItHadCome) {
  const Ref<LegController> legs = dog->Get<LegController>();
  Wait(1);
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-10, 0, 0}));
  ASSERT_TRUE(Until([&] { return legs->IsWalking(); }, 5));
  const Vector3 start = Chest();
  ASSERT_TRUE(Until([&] { return (Chest() - start).Length() > 4 * legs->GetScale() - 0.4f; }, 30));
  legs->bodyFront->Get<Body>()->isKinematic = true;
  Wait(20);
  legs->bodyFront->SetPosition(Chest() + (Chest() - start).Normalized() * 0.6f);
  Wait(1);
  EXPECT_NE(Doing(), "");
  EXPECT_TRUE(Until([&] { return Doing().empty(); }, 5));
}

TEST_F(DailyLife, FurnitureThatHoldsADogLetsItThroughOnItsWayAndIsSolidAgainBehindIt) {
  std::vector<Ref<Collider>> fences = FenceIn();
  fences.push_back(AddBoard({-6, 0, 0}, {0.2f, 1, 20}));
  ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-12, 0, 0});
  EXPECT_TRUE(Until([&] { return Chest().x < -9; }, 70));
  Wait(5);
  for (const Ref<Collider>& board : fences)
    EXPECT_FALSE(world.Get<Physics>().DoesIgnore(*dog->Get<LegController>()->bodyFront->GetBelow<Collider>(), *board));
}

TEST_F(DailyLife, ADogThatFurnitureShutsInGetsOut) {
  for (const Ref<Collider>& fence : FenceIn()) fence->object->Add<NavigationShape>()->box = {{}, fence->Bounds().half};
  Global<NavmeshHelper>()->RebuildImmediate();
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-12, 0, 0}));
  EXPECT_TRUE(Until([&] { return Chest().x < -9; }, 60));
}

TEST_F(DailyLife, NoFurnitureKeepsADogFromItsFoodThatHasStarvedForLong) {
  for (const float side : {-2.f, 0.f, 2.f}) Furnish("GardenPlot", {-5, 0, side});
  const Ref<Object> food = Spawn(kibble, {-10, 0.5f, 0});
  Wait(1);
  const auto CountCorners = [&](IndicatorAction errand, Ref<Object> target) {
    EXPECT_TRUE(ai->TryRunIndicatorBehavior(errand, target, food->Position()));
    EXPECT_TRUE(Until([&] { return dog->Get<WalkController>()->IsFollowingPath(); }, 3));
    return dog->Get<WalkController>()->GetPath().size();
  };
  brain->SetNeed(Need::Hunger, 0);
  EXPECT_GT(CountCorners(IndicatorAction::DOG_EAT, food), 2u) << "it goes round";
  ai->StopForPlayer();
  Wait(65);
  EXPECT_GT(CountCorners(IndicatorAction::DOG_WALK_HERE, nullptr), 2u) << "it is after something else";
  EXPECT_EQ(CountCorners(IndicatorAction::DOG_EAT, food), 2u) << "it goes straight on";
  EXPECT_TRUE(Until([&] { return brain->GetCurrentHunger() > 0; }, 25));
}

TEST_F(DailyLife, ADogThatHasStarvedForLongGoesBesideWhatGivesFoodAndNotIntoIt) {
  const Ref<Object> feeder = Furnish("FoodDispenser", {-8, 0, 0});
  brain->SetNeed(Need::Hunger, 0);
  Wait(61);
  ASSERT_TRUE(Force("DispenseFood", feeder));
  ASSERT_TRUE(Until([&] { return dog->Get<WalkController>()->LeadsThroughFurniture(); }, 3));
  EXPECT_TRUE(Global<NavmeshHelper>()->IsPointOnNavmesh(dog->Get<WalkController>()->GetPath().back().position));
}

/// From its mouth one sees the place below the other one.
TEST_F(DailyLife, AStarvingDogThatFurnitureBarsFromAPipeGoesUpstairsByIt) {
  AddRoom(2, {{0, 45, 0}, {15, 5, 10}});
  const Ref<NavigationShape> barrier = world.Make("Barrier")->Add<NavigationShape>();
  barrier->box = {{-5, 1, 0}, {0.2f, 1, 10}};
  barrier->isWalkable = false;
  const Ref<Object> pipe = world.Make("Pipe");
  pipe->Add<BuildObjectInfo>()->UID = 10;
  const Ref<Pipe> ends = pipe->Add<Pipe>();
  for (const Vector3 mouth : {Vector3{-12, 1, 0}, {0, 41, 0}}) {
    const Ref<PipePiece> piece = ends->createdSegments.emplace_back(world.Make("Piece", pipe)->Add<PipePiece>());
    piece->object->SetPosition({-18, mouth.y, 0});
    piece->entranceCenter = world.Make("Doorstep", pipe);
    piece->entranceCenter->SetPosition(mouth);
  }
  Global<NavmeshHelper>()->AddPortalForPipe({{.wall = WallDirection::LEFT}, {.wall = WallDirection::LEFT}, pipe});
  brain->SetNeed(Need::Hunger, 0);
  const Ref<WalkController> walk = dog->Get<WalkController>();
  ASSERT_TRUE(walk->SetPathingTarget(Spawn(kibble, {5, 41, 0}), {}, {}));
  dog->Get<LegController>()->StartSimulatedWalk();
  const auto HeadsForPipe = [&] { return walk->GetFacingTarget() && walk->GetFacingTarget()->Position().x < -15; };
  ASSERT_TRUE(Until(HeadsForPipe, 30));
  EXPECT_FALSE(Until([&] { return !HeadsForPipe(); }, 2));
}

TEST_F(DailyLife, ADogThatFurnitureHeldGoesRoundWhatComesNext) {
  FenceIn();
  const Box cupboard = AddBoard({-8.5f, 0, 0}, {1.2f, 1, 1.2f})->Bounds();
  Global<NavmeshHelper>()->RebuildImmediate();
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-13, 0, 0}));
  bool isInside = false;
  const auto IsPast = [&] {
    isInside |= cupboard.Contains({Chest().x, cupboard.centre.y, Chest().z});
    return Chest().x < -10;
  };
  EXPECT_TRUE(Until(IsPast, 60));
  EXPECT_FALSE(isInside);
}

TEST_F(DailyLife, ADogThatStopsInsideOfFurnitureDoesNotSleepThere) {
  const Ref<BoxCollider> cupboard = FenceIn(1.5f).front()->object->Get<BoxCollider>();
  const Ref<NavigationShape> ground = cupboard->object->Add<NavigationShape>();
  ground->box = {};
  const auto IsInside = [&] {
    const Vector3 core{0.2f, 0.2f, 0.2f}, rump = dog->Get<LegController>()->bodyBack->Position();
    Physics& physics = world.Get<Physics>();
    return physics.DoesMeet(*cupboard, {Chest(), core}) || physics.DoesMeet(*cupboard, {rump, core});
  };
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-12, 0, 0}));
  ASSERT_TRUE(Until([&] { return Chest().x < cupboard->Bounds().centre.x; }, 40));
  ground->box = {{}, cupboard->Bounds().half};
  Global<NavmeshHelper>()->RebuildImmediate();
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_SELF_SLEEP));
  Wait(4);
  EXPECT_TRUE(brain->IsSleeping());
  EXPECT_FALSE(IsInside());

  // Nor does one that lies there already, which is harder to move; nor one with a board through its chest.
  for (const float half : {1.5f, 0.1f}) {
    ground->box = {{}, {half, 1, 2.4f}};
    cupboard->SetShape(ground->box);
    cupboard->object->SetPosition({Chest().x + 0.2f, cupboard->object->Position().y, Chest().z});
    Global<NavmeshHelper>()->RebuildImmediate();
    TightSpot::Escape(*dog);
    EXPECT_TRUE(IsInside());
    Wait(4);
    EXPECT_TRUE(brain->IsSleeping());
    EXPECT_FALSE(IsInside()) << half;
  }
}

TEST_F(DailyLife, ADogThatStandsInANarrowWayLetsOthersThrough) {
  for (const float side : {-1.9f, 1.9f}) {
    const Ref<Object> wall = world.Make("Wall");
    wall->layer = Layers::stageLayer;
    wall->SetPosition({-5, 1.3f, side});
    wall->Add<BoxCollider>()->SetShape({{}, {3, 1, 0.2f}});
  }
  const Ref<Object> other = Companion({-5, 0, 0})->object, ghost = Companion({-8, 0, 0})->object;
  for (const Ref<Object>& each : {other, ghost}) each->Get<LegController>()->bodyFront->Get<Body>()->isKinematic = true;
  Wait(1);
  Physics& physics = world.Get<Physics>();
  ghost->Get<DoggyBrain>()->SetIsGhost();
  for (const Ref<Collider>& own : dog->GetAllBelow<Collider>())
    for (const Ref<Collider>& its : ghost->GetAllBelow<Collider>()) physics.Ignore(*own, *its);
  const auto Rules = [&] {
    std::vector<bool> rules;
    for (const Ref<Collider>& own : dog->GetAllBelow<Collider>())
      for (const Ref<Object>& each : {other, ghost})
        for (const Ref<Collider>& its : each->GetAllBelow<Collider>()) rules.push_back(physics.DoesIgnore(*own, *its));
    return rules;
  };
  const std::vector<bool> before = Rules();
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-12, 0, 0}));
  EXPECT_TRUE(Until([&] { return Chest().x < -9; }, 40));
  other->SetPosition({8, 0, 5});
  Wait(3);
  EXPECT_EQ(Rules(), before) << "what passes through a ghost or a dog's helpers does so for good";
}

TEST_F(DailyLife, ADogThatWasHeldUpOnItsWayToAFriendKeepsIt) {
  const Ref<DogAI> other = Companion({-9, 0, 0});
  const Ref<Object> friendsChest = other->object->Get<LegController>()->bodyFront;
  Wait(1);
  ASSERT_TRUE(Force("GrabObject", other->object));
  ASSERT_TRUE(Until([&] { return (Chest() - friendsChest->Position()).Length() < 5.2f; }, 30));
  const Ref<Body> chest = dog->Get<LegController>()->bodyFront->Get<Body>();
  chest->isKinematic = true;
  Wait(8.5f);
  ASSERT_FALSE(Held());
  chest->isKinematic = false;
  ASSERT_TRUE(Until([&] { return bool(Held()); }, 10));
  Wait(1);
  EXPECT_TRUE(Held());
}

TEST_F(DailyLife, ADogThatIsCalledLetsGoOfAFriendWhoWillNotCome) {
  const Ref<DogAI> other = Companion({-5, 0, 0});
  Wait(1);
  ASSERT_TRUE(Force("GrabObject", other->object));
  ASSERT_TRUE(Until([&] { return bool(Held()); }, 30));
  other->object->Get<LegController>()->bodyFront->Get<Body>()->isKinematic = true;
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{5, 0, 3}));
  EXPECT_TRUE(Until([&] { return Chest().x > 2; }, 40));
}

TEST_F(DailyLife, ADogLiesOnTheBedAndTakesAFreeOneThatItComesBy) {
  const Ref<ReservableObject> far = Furnish("DogBed", {-12, 0, 0})->Get<ReservableObject>();
  brain->SetNeed(Need::Energy, 0.3f);
  ASSERT_TRUE(Force("SleepInBed"));
  const Ref<ReservableObject> near = Furnish("DogBed", {-6, 0, 0})->Get<ReservableObject>();
  ASSERT_TRUE(Until([&] { return near->IsDogUsingObject(ai->GetDogID()); }, 20));
  EXPECT_EQ(far->GetNumberOfReservations(), 0);
  EXPECT_LT((Chest() - near->object->Position()).Length(), 2);
  Until([&] { return Doing().empty(); }, 60);
  EXPECT_GT(brain->GetCurrentEnergy(), 0.99f);
}

TEST_F(DailyLife, ABittenTelevisionGetsAWatcher) {
  const Ref<InteractableTV> tv = Furnish("Television", {-4, 0, 7})->Get<InteractableTV>();
  EXPECT_FALSE(Force("WatchTV", tv->object)) << "nothing is on";
  ASSERT_TRUE(Force("BiteObject", tv->object));
  ASSERT_TRUE(Until([&] { return tv->IsCurrentlyOn(); }, 20));
  brain->SetNeed(Need::Boredom, 0.3f);
  ai->SetEnabled(true);
  ASSERT_TRUE(Until([&] { return Doing() == "WatchTV"; }, 60));
  Until([&] { return Doing() != "WatchTV"; }, 60);
  EXPECT_FALSE(brain->IsBored());
}

TEST_F(DailyLife, WhatIsTakenAwayInTheMiddleOfAnActEndsIt) {
  for (const char* act : {"EatFood_Standard", "GrabObject", "ShakeObject", "ThrowObject"})
    for (const float after : {0.1f, 0.7f})
      for (const bool isStored : {false, true}) {
        SCOPED_TRACE(std::string(act) + " " + std::to_string(after));
        Wait(9);  // for lockouts
        brain->SetNeed(Need::Hunger, 0.6f);
        const Ref<Object> food = Spawn(kibble, {0, 3, Chest().z > 0 ? -4.f : 4});
        Wait(1);
        ASSERT_TRUE(Force(act, food));
        ASSERT_TRUE(Until([&] { return Held() == food; }, 30));
        Wait(after);
        if (isStored) food->Remove();
        else food->Activate(false);  // as in a hole
        EXPECT_TRUE(Until([&] { return Doing().empty(); }, 2)) << Doing();
        EXPECT_FALSE(Held());
        for (const LegStructure& leg : dog->Get<LegController>()->GetAllLegStructures())
          EXPECT_FALSE(leg.limb->IsLegPlanted());
        if (food) food->Remove();
      }
}

}  // namespace
