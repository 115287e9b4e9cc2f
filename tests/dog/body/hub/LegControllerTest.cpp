#include "dog/body/hub/LegController.h"

#include <gmock/gmock.h>

#include "core/util/Layers.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/body/developer/SideSight.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/SmartMotion.h"
#include "dog/body/walking/TurnInPlace.h"
#include "engine/base/Log.h"
#include "engine/physics/Physics.h"

using testing::Each, testing::ElementsAre, testing::FloatNear, testing::Pair;

static std::vector<float> CompensationOf(DogTrial& trial, std::vector<float> strengths) {
  const std::vector<Ref<Object>> legs = trial.hub->GetAllLegs();
  for (size_t i = 0; i < legs.size(); ++i) trial.hub->GetCachedLimbForLeg(*legs[i])->SetLimbStrength(strengths[i]);
  trial.hub->AfterFrame();
  std::vector<float> help;
  for (const Ref<Object>& leg : legs) {
    const Limb& limb = *trial.hub->GetCachedLimbForLeg(*leg);
    help.push_back(limb.GetLimbStrength(true) - limb.GetLimbStrength(false));
  }
  return help;
}

TEST(SideSightTest, SeesAWallBesideTheChest) {
  DogTrial trial({});
  const Ref<Object> wall = trial.world.Make("Wall");
  wall->layer = Layers::stageLayer;
  wall->SetPosition(trial.hub->bodyFront->Position() + Vector3{0, 0, 2});
  wall->Add<BoxCollider>();
  trial.Tick();
  EXPECT_TRUE(SideSight::IsRightFrontObscured(*trial.hub));
  EXPECT_FALSE(SideSight::IsLeftFrontObscured(*trial.hub));
}

TEST(LegControllerTest, SetsUpBodiesOfAllKinds) {
  const std::pair<float, float> strengths[] = {{0.5f, 0.4375f}, {0.8f, 0.7f}, {1, 1}, {1.5f, 2.5f}};
  for (const auto& [scale, strength] : strengths) {
    BodyBuild build;
    build.scale = scale;
    EXPECT_FLOAT_EQ(DogTrial(build).hub->GetScaleMod(), strength);
  }
  DogTrial standard({});
  EXPECT_NEAR(standard.hub->GetWeightPercentage(), 1, 1e-4f);
  EXPECT_NEAR(standard.hub->GetWeightPercentage(10), 1 + 10 / standard.hub->defaultDogWeight, 1e-4f);

  BodyBuild build;
  build.front.pairs = 2;
  build.back.hasRight = false;
  DogTrial odd(build);
  std::vector<std::pair<std::string, float>> groups;
  for (const WalkingGroup& group : odd.hub->walkForwardGroups)
    groups.emplace_back(group.legs[0]->Parent()->name, group.offset);
  const LegController& hub = *odd.hub;
  EXPECT_THAT(
      groups,
      ElementsAre(Pair("BackLeftLeg0", hub.leftWalkStartOffset), Pair("FrontLeftLeg1", hub.leftWalkEndOffset),
                  Pair("FrontLeftLeg0", hub.leftWalkEndOffset), Pair("FrontRightLeg1", hub.rightWalkStartOffset),
                  Pair("FrontRightLeg0", hub.rightWalkEndOffset)));
  EXPECT_FALSE(odd.hub->GetParallelLeg(*odd.hub->GetAllLegs()[4]));

  build = {};
  build.front.pairs = build.back.pairs = 0;
  DogTrial legless(build);
  legless.TickFor(1);
  EXPECT_FALSE(legless.hub->AnyLegGrounded());
  EXPECT_TRUE(legless.hub->AllLegsGrounded());
  EXPECT_EQ(legless.hub->GetAFoot(), legless.hub->bodyFront);
}

TEST(LegControllerTest, CollisionHelpersStayWithStretchedBodiesAndWeighNothing) {
  DogTrial trial(BodyBuild{.scale = 1.4f, .length = 0.7f, .height = -0.3f, .width = 0.8f});
  const LegController& hub = *trial.hub;
  const Box trunk = hub.bodyFront->Get<Collider>()->Bounds();
  const Box shoulders = hub.collisionHelperFrontBody->Get<Collider>()->Bounds();
  const Box keel = hub.collisionHelperFront->Get<Collider>()->Bounds();
  EXPECT_GT(shoulders.half.z, trunk.half.z);
  EXPECT_LT(shoulders.High().y, trunk.High().y) << "or the dog would not feel a load";
  EXPECT_NEAR(keel.centre.y, trunk.Low().y, 1e-3f);
  EXPECT_NEAR(keel.centre.x, hub.GetAllLegs()[0]->Position().x, 1e-3f);
  const Body& body = *hub.bodyFront->Get<Body>();
  const float ofBox = body.mass * (trunk.half.y * trunk.half.y + trunk.half.z * trunk.half.z) / 3;
  EXPECT_NEAR(body.CurrentInertia().moments.x, ofBox, ofBox * 0.01f);
}

TEST(LegControllerTest, SumsUpTorquesAndAppliesThemOnce) {
  DogTrial trial({});
  trial.world.Get<Physics>().gravity = {};
  const Ref<Object> tail = trial.dog->Find("Tail")->GetBelow<Body>()->object;
  tail->Get<Joint>()->Remove();
  trial.Tick();
  trial.hub->TorqueBody(*tail, {0.1f, 0, 0}, {});
  trial.hub->TorqueBody(*tail, {0.1f, 0, 0}, {.rawTorque = true});
  Body& body = *tail->Get<Body>();
  trial.Tick();
  const float expected = 0.2f * 3 * 0.02f / body.CurrentInertia().moments.x;
  EXPECT_NEAR(body.AngularVelocity().Length(), expected, expected * 0.02f);
  trial.Tick();
  EXPECT_NEAR(body.AngularVelocity().Length(), expected, expected * 0.02f);
}

TEST(LegControllerTest, LetsStrongLegsHelpWeakOnes) {
  DogTrial trial({});
  EXPECT_THAT(CompensationOf(trial, {1, 1, 1, 0.6f}),
              ElementsAre(FloatNear(0.0333f, 1e-3f), FloatNear(0.0333f, 1e-3f), FloatNear(0.0333f, 1e-3f), 0));
  EXPECT_THAT(CompensationOf(trial, {0.5f, 0.5f, 0.5f, 0.5f}), Each(0));
}

TEST(LegControllerTest, FoldsAtTheWaistForAsLongAsThereIsAReason) {
  DogTrial trial({});
  LegController& hub = *trial.hub;
  const JointSettings& waist = hub.bodyFront->Get<Joint>()->settings;
  const float tight = waist.angularXDrive.spring;
  hub.FreezeMotion();
  hub.LoosenAbs(LooseAbsLock::SITTING);
  hub.LoosenAbs(LooseAbsLock::GRABBED);
  hub.TightenAbs(LooseAbsLock::SITTING);
  hub.TightenAbs(LooseAbsLock::THROWING_OBJECT);
  EXPECT_EQ(waist.lowAngularXLimit.limit, -90);
  EXPECT_FLOAT_EQ(waist.angularXDrive.spring, tight / 2);
  hub.TightenAbs(LooseAbsLock::GRABBED);
  EXPECT_EQ(waist.lowAngularXLimit.limit, -20);
}

TEST(LegControllerTest, RefusesToCombineSwitches) {
  Log::isPrinted = false;
  DogTrial trial({});
  trial.hub->SetRestoreMod({0.5f, 0.5f, 0.5f});
  trial.hub->SetRestoreMod({1, 0, 1});
  EXPECT_EQ(trial.hub->GetDefaultRestoreMod(), (Vector3{0.5f, 0.5f, 0.5f}));
  EXPECT_TRUE(Log::Has("Restore mod already set to: (0.5, 0.5, 0.5). Combining values is not supported"));
  trial.hub->turnRef->RequestStop(true);  // as when a sitting dog is clicked
  EXPECT_EQ(trial.hub->GetDefaultRestoreMod(), (Vector3{0.5f, 0.5f, 0.5f}));
  trial.hub->UnlockBodyStability();
  EXPECT_TRUE(Log::Has("Attempting to unlock body stability but it isn't locked."));
  Log::isPrinted = true;
}

TEST(LegControllerTest, LosesItsLegsWhenItDies) {
  Log::Clear();
  BodyBuild build;
  build.front.hasLeft = false;
  DogTrial trial(build);
  trial.isKeptAwake = false;
  trial.TickFor(0.5f);
  // All that is under way has to end quietly.
  const Ref<Object> leg = trial.hub->GetAllLegs()[0];
  const Ref<SmartMotion> motion = leg->Add<SmartMotion>();
  motion->associatedController = trial.hub;
  motion->isMovingLimb = true;
  motion->AddKeyframe(5, {0, 0, 300}, true, false, true);
  motion->StartMotion();
  trial.hub->buckRef->RequestBuck();
  trial.hub->PlantLegs();
  trial.TickFor(0.1f);

  std::vector<Ref<Object>> parts;
  const Vector3 centre = trial.hub->bodyFront->Position();
  trial.hub->OnDie({.centre = centre, .radius = 3}, parts);
  ASSERT_EQ(parts.size(), 3u);
  EXPECT_EQ(parts[0]->name, "Dog Leg");
  EXPECT_NEAR(leg->Get<Body>()->mass, 30, 1e-3f);
  trial.TickFor(0.2f);
  EXPECT_FALSE(motion);
  EXPECT_GT(leg->Position().y, 1) << "blown into the air";
  EXPECT_EQ(trial.hub->GetLegCount(), 0);
  EXPECT_TRUE(Log::lines.empty());
}
