#include <gmock/gmock.h>

#include "core/registry/ObjectRegistration.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/developer/ActTrial.h"
#include "dog/body/developer/WalkTrials.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/body/walking/WalkController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/base/Log.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/NodeAssociationController.h"

// --- shares with a margin: a change of physics, template or walk that spoils the dogs shows

static constexpr int bodies = 24;

static int64_t Count(const std::function<bool(int)>& isDone) {
  return std::ranges::count(Collect<char>(bodies, [&](int i) { return char(isDone(i)); }), char(1));
}

TEST(WalkTrialsTest, DogsOfAllSizesWalk) {
  EXPECT_GE(Count([](int i) { return TryWalking(TrialBuild(i), i, i % 2 ? 35 : 0, 10).IsGood(); }), bodies - 5);
}

TEST(WalkTrialsTest, SoDoDogsGrownFromAnyGenome) {
  EXPECT_GE(Count([](int i) { return TryWalking(RandomGrownDog(i), i, 0, 10).IsGood(); }), bodies - 5);
}

TEST(WalkTrialsTest, AfterAWalkTheyComeToRest) {
  const auto Rests = [](int i) {
    DogTrial trial(TrialBuild(i), i, TrialHeading(i));
    TryWalking(trial, 0, 2 + float(i) / bodies);
    trial.hub->StopSimulatedWalk();
    trial.hub->walkControllerRef->RemoveFacingTarget();
    trial.isKeptAwake = false;
    trial.TickFor(7);
    return trial.IsStanding() && trial.hub->bodyFront->Get<Body>()->IsAsleep();
  };
  EXPECT_GE(Count(Rests), bodies - 7);
}

TEST(WalkTrialsTest, CentipedesHoldTogether) {
  const WalkResult result =
      TryWalking(BodyBuild{.front = {.pairs = 15, .girth = -0.55f}, .back = {.pairs = 15, .girth = -0.55f}}, 0, 0, 5);
  EXPECT_THAT(result.distance, testing::AllOf(testing::Gt(2), testing::Lt(15)));
}

TEST(WalkTrialsTest, TheyReachWhatIsBehindThem) {
  EXPECT_GE(Count([](int i) { return TryReaching(TrialBuild(i), i, 180, 5, 30) >= 0; }), bodies - 5);
  // Also those whose heads are too heavy to turn on the spot.
  EXPECT_GE(Count([](int i) { return TryReaching(RandomGrownDog(i), i, 180, 5, 30) >= 0; }), bodies - 2);
}

TEST(WalkTrialsTest, ThoseThatLackLegsHopThere) {
  // Front left, front right, back left, back right; aa is a missing one.
  for (const char* legs : {"AAAAaaaa", "aaaaAAAA", "AAaaAAaa", "AAaaaaAA", "aaaaaaAA"}) {
    const auto Arrives = [&](int i) {
      GrownDog dog = BredDog(i);  // puppies and adults take turns
      dog.genome.domRecGene.replace(78, 8, legs);
      return TryReaching(dog, i, 180, 10, 60) >= 0;
    };
    EXPECT_GE(Count(Arrives), bodies - 3) << legs;
  }
}

static GrownDog WithSmallestTrunk(GrownDog dog) {
  MasterDogGene genes;
  Random chance;
  genes.MapDogGene(&dog.genome, false, false, chance);
  for (const auto larger : {GeneticProperty::BodyScaleXPlus, GeneticProperty::BodyScaleYPlus,
                            GeneticProperty::BodyScaleZPlus, GeneticProperty::BodyScaleYZPlus}) {
    genes.UpdateGeneString(larger, "0");
    genes.UpdateGeneString(GeneticProperty(int(larger) + 1), "1");
  }
  dog.genome = genes.GetSaveableDogGene();
  return dog;
}

TEST(WalkTrialsTest, ThoseWithTheSmallestTrunkGetThereOnTheirFeet) {
  const auto Arrives = [](int i) {
    GrownDog dog = RandomGrownDog(i);
    dog.age = DogAge::ADULT;
    return TryReaching(WithSmallestTrunk(dog), i, 180, 8, 30) >= 0;
  };
  EXPECT_GE(Count(Arrives), bodies - 5);
}

TEST(WalkTrialsTest, WhoHasLandedOnItsRumpHopsOn) {
  const auto Arrives = [](int i) {
    GrownDog dog = BredDog(7315);  // sits upright, with its only leg in the air
    dog.genome.domRecGene.replace(78, 8, "aaaaaaAA");
    return TryReaching(WithSmallestTrunk(dog), i, 180, 8, 90) >= 0;
  };
  EXPECT_GE(Count(Arrives), bodies - 4);
}

TEST(WalkTrialsTest, TheyTurnInACornerAndFindTheirWayThroughARoom) {
  EXPECT_GE(Count([](int i) { return i % 2 == 0 || TryTurningInCorner(TrialBuild(i), i, 15) >= 0; }), bodies - 3);
  EXPECT_GE(Count([](int i) { return i % 2 == 1 || TryFollowingCorners(TrialBuild(i), i, 60) >= 0; }), bodies - 7);
}

TEST(WalkTrialsTest, TheDogsOfPlayersGetRoundWallsAndAcrossARoomInGoodTime) {
  EXPECT_GE(Count([](int i) { return TryFollowingCorners(BredDog(i), i, 60) >= 0; }), bodies - 2);
  EXPECT_GE(Count([](int i) { return TryCrossing(BredDog(i), i, i % 2 ? 20 : 28) >= 0; }), bodies - 7);
}

TEST(WalkTrialsTest, SoDoThoseWithTwoHeads) {
  const auto Follows = [](int i) {
    GrownDog dog = BredDog(i);
    dog.heads = 2;
    return TryFollowingCorners(dog, i, 60) >= 0;
  };
  EXPECT_GE(Count(Follows), bodies - 6);
  // A place is between their heads when they are there.
  const auto Arrives = [](int i) {
    GrownDog dog = RandomGrownDog(i);
    dog.heads = 2;
    return TryReaching(dog, i, 180, 5, 15) >= 0;
  };
  EXPECT_GE(Count(Arrives), bodies - 4);
  // Puppies have large heads. All of these have two.
  int quick = 0;
  for (const int number : {1037, 1047, 1062, 1078, 1093, 1137, 1163, 1185, 1255}) {
    GrownDog dog = RandomGrownDog(number);
    dog.age = DogAge::PUPPY;
    quick += TryWalking(dog, number, 0, 20).distance > 12;
  }
  EXPECT_GE(quick, 6);
}

TEST(WalkTrialsTest, ADogThatMayNotTurnIsPushedTowardsWhatItFaces) {
  const auto ErrorAfterAWhile = [](bool isPosing) {
    DogTrial trial(TrialBuild(2), 2);
    WalkController& walk = *trial.hub->walkControllerRef;
    const Ref<Object> aside = trial.world.Make("Aside");
    aside->SetPosition({-30, 0.5f, 30});
    walk.SetTrainingMode();
    walk.turningEnabled = false;
    walk.SetFacingTarget(aside);
    if (isPosing) walk.IgnoreFacing();
    trial.hub->StartSimulatedWalk();
    for (int step = 0; step < 250; ++step) {
      walk.UpdateFacing();
      trial.Tick();
    }
    return AngleBetween(trial.hub->bodyFront->Rotation(), Quaternion::FromAngles({0, 45, 0}));
  };
  EXPECT_LT(ErrorAfterAWhile(false), 35);
  EXPECT_GT(ErrorAfterAWhile(true), 35);
}

TEST(WalkTrialsTest, TheyArriveWithWhatTheyCarry) {
  EXPECT_GE(Count([](int i) { return TryCarrying(BredDog(i), i, "things/Toys/Duck", 8, 30) >= 0; }), bodies - 2);
}

TEST(WalkTrialsTest, NoPathIsSmoothedThroughAnObstacle) {
  DogTrial trial({});
  Random random(5);
  const auto Anywhere = [&] { return Vector3{random.Between(-14, 14), 0, random.Between(-14, 14)}; };
  std::vector<Box> posts(60);
  for (Box& post : posts)
    post = {Anywhere() + Vector3{0, 1, 0}, {random.Between(0.2f, 1.2f), 1, random.Between(0.2f, 1.2f)}};
  AddGround(trial, posts);
  const Vector3 raised{0, 0.2f, 0};
  int stretches = 0;
  for (int i = 0; i < 500; ++i) {
    trial.dog->SetPosition(Anywhere());
    const std::vector<PathPosition> path = Global<NavmeshHelper>()->GetPath(trial.dog, Anywhere() + raised);
    for (size_t k = 1; k < path.size(); ++k, ++stretches)
      EXPECT_TRUE(trial.hub->walkControllerRef->CleanCastToPosition(path[k].position + raised, nullptr,
                                                                    path[k - 1].position + raised))
          << i;
  }
  EXPECT_GT(stretches, 500);
}

// --- where to

struct WalkTest : testing::Test {
  WalkTest() {
    trial.dog->Get<DogAI>()->behaviorInterrupted.Listen(trial.hub, [this] { ++interruptions; });
    Log::isPrinted = false;
    Log::Clear();
  }
  ~WalkTest() override { Log::isPrinted = true; }

  Ref<Object> Target(Vector3 place) {
    const Ref<Object> target = trial.world.Make("Target");
    target->SetPosition(place);
    return target;
  }
  void Walk(Ref<Object> target, const WalkRequest& request = {.isGroundPosition = true}) {
    walk->SetPathingTarget(
        target, [this] { ++arrivals; }, request);
    trial.hub->StartSimulatedWalk();
  }

  DogTrial trial{{}};
  const Ref<WalkController> walk = trial.hub->walkControllerRef;
  int arrivals = 0, interruptions = 0;
};

TEST_F(WalkTest, WithNothingLeftToWalkToItStops) {
  AddGround(trial);
  walk->SetFacingTarget(Target({-5, 0, 0}), [this] { ++arrivals; });
  trial.hub->StartSimulatedWalk();
  trial.TickFor(0.1f);
  EXPECT_FALSE(trial.hub->IsWalking());
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(interruptions, 1);

  // A target that cannot be reached: on an island.
  EXPECT_FALSE(walk->SetPathingTarget(Target({-500, 0, 0}), [this] { ++arrivals; }));
  EXPECT_EQ(arrivals, 2);
  EXPECT_EQ(interruptions, 2);
}

TEST_F(WalkTest, ItIsThereAsSoonAsItIsNearEnough) {
  AddGround(trial);
  Walk(Target({-6, 0, 0}));
  trial.TickFor(8);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(interruptions, 0);
  walk->RemoveFacingTarget();
  EXPECT_EQ(arrivals, 1);  // told once
  EXPECT_TRUE(walk->GetPath().empty());
  EXPECT_FALSE(trial.world.Find("TempFacingTarget (FacingPoint) Dog"));
}

TEST_F(WalkTest, ItPlansAgainWhenTheTargetHasGoneBehindAWall) {
  AddGround(trial, {{{-6, 1, 0}, {0.25f, 1, 4}}});
  const Ref<Object> target = Target({-4, 0, 4});
  Walk(target);
  trial.TickFor(0.2f);
  const size_t corners = walk->GetPath().size();
  target->SetPosition({-9, 0, 0});
  trial.TickFor(0.2f);
  EXPECT_GT(walk->GetPath().size(), corners);
  EXPECT_EQ(arrivals, 0);
}

TEST_F(WalkTest, AndAgainWhenItHasGoneBehindTheNextOne) {
  AddGround(trial, {{{-6, 1, 0}, {0.25f, 1, 4}}, {{6, 1, 0}, {0.25f, 1, 4}}});
  const Ref<Object> target = Target({-4, 0, 3});
  Walk(target);
  trial.TickFor(0.2f);
  target->SetPosition({-9, 0, 0});
  trial.TickFor(2.5f);
  target->SetPosition({9, 0, 0});
  trial.TickFor(30);
  EXPECT_EQ(arrivals, 1);
}

TEST_F(WalkTest, InAPipeItPlansOnceItIsOut) {
  AddGround(trial);
  Walk(Target({-3, 0, 0}), {.getClose = true});  // what this one asked for is forgotten
  walk->RemoveFacingTarget();
  arrivals = 0;
  const Ref<Object> pipe = trial.world.Make("Pipe");
  pipe->Add<BuildObjectInfo>();
  trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(pipe);
  Walk(Target({-9, 0, 0}));
  trial.TickFor(1);
  EXPECT_TRUE(trial.hub->IsWalking());
  EXPECT_TRUE(walk->GetPath().empty());
  trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(nullptr);
  trial.TickFor(15);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(interruptions, 0);
}

TEST_F(WalkTest, APipeThatSucksItInOnItsWaySetsItOnANewOne) {
  AddGround(trial);
  const Ref<Object> pipe = trial.world.Make("Pipe");
  pipe->Add<BuildObjectInfo>();
  Walk(Target({-15, 0, 0}));
  trial.TickFor(0.1f);
  trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(pipe);
  trial.TickFor(0.1f);
  trial.dog->SetPosition({3, 0, 9});
  trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(nullptr);
  trial.TickFor(0.1f);
  ASSERT_FALSE(walk->GetPath().empty());
  EXPECT_NEAR(walk->GetPath()[0].position.z, 9, 1);
}

TEST_F(WalkTest, ItArrivesThoughForAWhileNoPathLedToWhatItSaw) {
  AddGround(trial);
  const Ref<Object> pipe = trial.world.Make("Pipe"), target = Target({-4, 0, 0});
  pipe->Add<BuildObjectInfo>();
  Walk(target);
  for (const float place : {-26.f, -6.f}) {  // beyond the ground, and back
    trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(pipe);
    trial.TickFor(0.1f);
    target->SetPosition({place, 0, 0});
    trial.dog->Get<NodeAssociationController>()->SetCurrentPipe(nullptr);
    trial.TickFor(0.1f);
    EXPECT_EQ(walk->GetPath().empty(), place < -20);
  }
  trial.TickFor(10);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(interruptions, 0);
}

TEST_F(WalkTest, WhoIsPushedAwayFromAPipeGoesBackToIt) {
  AddGround(trial, {{{-6, 1, 0}, {0.25f, 1, 20}}});
  const Vector3 mouth{-4, 0, 0};
  trial.world.Get<Navigation>().AddLink({mouth, {-8, 0, 0}});
  Walk(Target({-15, 0, 0}));
  trial.TickFor(5);
  trial.dog->SetPosition({8, 0, 8});
  trial.TickFor(0.1f);
  ASSERT_TRUE(walk->GetFacingTarget());
  EXPECT_LT((walk->GetFacingTarget()->Position() - mouth).Length(), 0.5f);
}

TEST_F(WalkTest, ItStepsAsideForWhatTheGroundDoesNotKnow) {
  AddGround(trial);
  const Ref<Object> crate = trial.world.Make("Crate");
  crate->SetPosition({-5, 1, 0});
  crate->Add<BoxCollider>()->SetShape({{}, {0.5f, 1, 1.5f}});
  Walk(Target({-10, 0, 0}));
  trial.TickFor(20);
  EXPECT_EQ(arrivals, 1);
}

TEST_F(WalkTest, ItTakesNoShortCutThatOnlyItsEyesFitThrough) {
  for (const auto& [gap, isCut] : {std::pair(0.3f, false), std::pair(1.2f, true)}) {
    DogTrial own({});
    const Ref<WalkController> walker = own.hub->walkControllerRef;
    AddGround(own, {{{-6, 1, 0}, {0.25f, 1, 4}}});
    const Ref<Object> target = own.world.Make("Target");
    target->SetPosition({-12, 0, 4 + gap});
    own.dog->SetPosition({0, 0, 1});
    walker->SetPathingTarget(target, {}, {.isGroundPosition = true});
    own.dog->SetPosition({0, 0, 4 + gap});  // from here the target is in sight, past the end of the wall
    own.hub->StartSimulatedWalk();
    own.TickFor(0.1f);
    EXPECT_EQ(walker->GetFacingTarget() == target, isCut) << gap;
  }
}

TEST_F(WalkTest, WhoKeepsHangingInANarrowGapIsLedThroughAWideOne) {
  AddGround(
      trial,
      {{{-5, 1, -10.45f}, {0.25f, 1, 9.55f}}, {{-5, 1, 3.95f}, {0.25f, 1, 3.05f}}, {{-5, 1, 16.5f}, {0.25f, 1, 3.5f}}});
  const auto FarthestAside = [&](bool needsRoom) {
    float aside = 0;
    for (const PathPosition& corner : Global<NavmeshHelper>()->GetPath(trial.dog, {-10, 0.1f, 0}, needsRoom))
      aside = std::max(aside, corner.position.z);
    return aside;
  };
  EXPECT_LT(FarthestAside(false), 1);
  EXPECT_GT(FarthestAside(true), 7);
}

TEST_F(WalkTest, ADenThatIsGoneEndsTheWalk) {
  AddGround(trial);
  Walk(Target({-8, 0, 0}));
  const_cast<PathPosition&>(walk->GetPath().back()).denUID = 77;
  trial.TickFor(0.1f);
  EXPECT_FALSE(trial.hub->IsWalking());
  EXPECT_EQ(interruptions, 1);
}

TEST_F(WalkTest, AStuckDogBucks) {
  AddGround(trial);
  trial.hub->bodyFront->Add<Joint>()->settings = JointSettings::Fixed(nullptr);
  Walk(Target({-9, 0, 0}));
  bool hasBucked = false;
  for (int i = 0; i < 50 * 12; ++i) {
    trial.Tick();
    hasBucked |= trial.hub->buckRef->IsBucking();
    if (i == 50 * 9) {
      EXPECT_FALSE(hasBucked);
    }
  }
  EXPECT_TRUE(hasBucked);
}

TEST_F(WalkTest, OneWhoseLegsWalkInTheAirBucksAtOnce) {
  AddGround(trial);
  trial.dog->SetPosition({0, 2, 0});
  trial.hub->bodyFront->Add<Joint>()->settings = JointSettings::Fixed(nullptr);
  Walk(Target({-9, 0, 0}));
  trial.TickFor(1.5f);
  EXPECT_TRUE(trial.hub->buckRef->IsBucking());
}

TEST_F(WalkTest, AStuckDogOnlyKeepsWhatItIsAbout) {
  for (const bool isWanted : {true, false}) {
    DogTrial own(BredDog(1));
    AddGround(own);
    own.dog->Get<DogAI>()->SetEnabled(false);
    const Ref<Object> bone = LayBeforeMouth(*own.dog, "things/Toys/Bone"), target = own.world.Make("Target");
    own.TickFor(1);
    if (isWanted) own.dog->Get<DogAI>()->SetTargetObject(bone);
    own.dog->Get<MouthController>()->GrabObject(bone, true);
    own.hub->bodyFront->Add<Joint>()->settings = JointSettings::Fixed(nullptr);
    target->SetPosition({-9, 0, 0});
    own.hub->walkControllerRef->SetPathingTarget(target, {}, {.isGroundPosition = true});
    own.hub->StartSimulatedWalk();
    own.TickFor(3);
    EXPECT_EQ(own.dog->Get<MouthController>()->IsCarryingObject(), isWanted);
  }
}

TEST_F(WalkTest, DeathEndsTurnsAndWalks) {
  AddGround(trial);
  Walk(Target({6, 0, 0}));
  trial.TickFor(1);
  EXPECT_TRUE(trial.hub->turnRef->IsDoingPlantedTurn());
  std::vector<Ref<Object>> parts;
  trial.hub->OnDie({}, parts);
  trial.TickFor(0.1f);
  EXPECT_FALSE(trial.hub->turnRef->IsTurning());
  trial.hub->turnRef->RequestTurn(90.f);
  trial.TickFor(2);
  EXPECT_FALSE(trial.hub->turnRef->IsTurning());
  EXPECT_FALSE(trial.world.Find("Turnstyle"));
  EXPECT_TRUE(Log::lines.empty());
}
