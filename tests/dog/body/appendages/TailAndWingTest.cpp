#include <gmock/gmock.h>

#include "core/util/AngleUtil.h"
#include "dog/actions/floating/FlyBehavior.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/mind/brain/DoggyBrain.h"

using TailState = TailController::TailState;
using WingState = WingController::WingState;

namespace {

/// A dog with a tail and two wings.
struct MoodyDog {
  DogTrial trial;
  DoggyBrain& brain = *trial.dog->Get<DoggyBrain>();
  TailController& tail = *trial.dog->GetBelow<TailController>();
  Ref<WingController> wings[2];

  explicit MoodyDog(float scale = 1) : trial(BodyBuild{.scale = scale}) {
    for (const bool isLeft : {true, false}) {
      const Ref<Object> holder = trial.dog->Find(isLeft ? "LeftWing" : "RightWing");
      wings[isLeft] = trial.world.Make(Template("Dogs/Wings/Angel"), {}, holder)->Get<WingController>();
      wings[isLeft]->isLeftWing = isLeft;
    }
    brain.Initialize();
    trial.TickFor(0.1f);
  }

  void Feel(float hunger, float energy, float stress, float anger, float boredom) {
    brain.UpdateHunger(hunger - brain.GetCurrentHunger());
    brain.UpdateEnergy(energy - brain.GetCurrentEnergy());
    brain.UpdateStress(stress - brain.GetCurrentStress());
    brain.UpdateAnger(anger - brain.GetCurrentAnger());
    brain.UpdateBoredom(boredom - brain.GetCurrentBoredom());
  }
  void FeelAll(float value) { Feel(value, value, value, value, value); }

  float TailTurn() const {
    return AngleUtil::AngleSubtract(tail.object->Rotation().Angles().y, trial.hub->bodyBack->Rotation().Angles().y);
  }
  Vector3 Tip(int wing) const {  // as seen from the chest
    const Pose chest{trial.hub->bodyFront->Position(), trial.hub->bodyFront->Rotation()};
    return chest.Inward(wings[wing]->object->WorldPose().Outward(Vector3{1, 0.8f, 0}));
  }
};

}  // namespace

TEST(TailAndWingTest, TheMoodDecides) {
  MoodyDog dog;
  const auto States = [&] {
    dog.trial.TickFor(0.1f);
    return std::pair(dog.tail.GetTailState(), dog.wings[0]->GetWingState());
  };
  dog.FeelAll(0.5f);
  dog.Feel(0.5f, 0.5f, 0.6f, 0.6f, 0.5f);
  EXPECT_EQ(States(), std::pair(TailState::WAGGING, WingState::TUCKED));
  dog.Feel(0.4f, 1, 1, 1, 1);
  EXPECT_EQ(States(), std::pair(TailState::NEUTRAL, WingState::TUCKED));
  dog.Feel(0.1f, 1, 1, 1, 1);
  EXPECT_EQ(States(), std::pair(TailState::TUCKED, WingState::TUCKED));
  dog.Feel(1, 1, 1, 0.5f, 1);
  EXPECT_EQ(States(), std::pair(TailState::WAGGING, WingState::INTIMIDATE));
  dog.FeelAll(0.8f);
  EXPECT_EQ(States(), std::pair(TailState::WAGGING, WingState::FLUTTER));

  dog.tail.SetTailStateOverride(TailState::TUCKED);
  dog.wings[0]->SetWingState(WingState::LOCKED);
  EXPECT_EQ(States(), std::pair(TailState::TUCKED, WingState::LOCKED));
  dog.tail.ClearTailStateOverride();
  EXPECT_EQ(States(), std::pair(TailState::WAGGING, WingState::LOCKED));
}

TEST(TailAndWingTest, TailsSwingToBothSides) {
  for (const float heading : {0.f, 45.f, 180.f, 314.f}) {
    MoodyDog dog;
    dog.trial.dog->SetRotation(Quaternion::About({0, 1, 0}, heading));
    dog.FeelAll(0.7f);
    int swings = 0;
    float side = 0, most = 0;
    for (int step = 0; step < 150; ++step) {
      dog.trial.Tick();
      const float turn = dog.TailTurn();
      most = std::max(most, std::abs(turn));
      if (std::abs(turn) < 15 || turn * side > 0) continue;
      side = turn;
      ++swings;
    }
    EXPECT_GE(swings, 9) << heading;  // 3 s
    EXPECT_GT(most, 25);
  }
}

TEST(TailAndWingTest, AChangeOfMoodThrowsNobodyOver) {
  for (const float scale : {0.4f, 1.f, 1.4f}) {
    MoodyDog dog(scale);
    float tilt = 0;
    for (int change = 0; change < 8; ++change) {
      dog.Feel(change % 2 ? 0.05f : 0.7f, 0.9f, 0.9f, change % 4 == 2 ? 0.2f : 0.9f, 0.9f);
      for (int step = 0; step < 60; ++step) {
        dog.trial.Tick();
        tilt = std::max(tilt, AngleBetween(dog.trial.hub->bodyFront->Rotation(), {}));
      }
    }
    EXPECT_LT(tilt, 10) << scale;
    EXPECT_TRUE(dog.trial.IsStanding());
  }
}

TEST(TailAndWingTest, AHappyDogFluttersWithoutEverHavingFlown) {
  MoodyDog dog;
  dog.FeelAll(0.9f);
  float lowest = 10, highest = -10;
  for (int step = 0; step < 200; ++step) {
    dog.trial.Tick();
    lowest = std::min(lowest, dog.Tip(0).y);
    highest = std::max(highest, dog.Tip(0).y);
  }
  EXPECT_GT(highest - lowest, 0.6f);
}

TEST(TailAndWingTest, WingsLiftTheDogEvenly) {
  MoodyDog dog;
  dog.FeelAll(0.7f);
  const float start = dog.trial.hub->bodyFront->Position().y;
  bool finished = false;
  dog.trial.dog->Get<FlyBehavior>()->RequestFly([&] { finished = true; });
  float highest = 0;
  for (int step = 0; step < 21 * 50 && !finished; ++step) {
    dog.trial.Tick();
    highest = std::max(highest, dog.trial.hub->bodyFront->Position().y - start);
    const Vector3 right = dog.Tip(0), left = dog.Tip(1);
    EXPECT_NEAR(right.z, -left.z, 0.15f);
  }
  EXPECT_TRUE(finished);
  EXPECT_EQ(dog.wings[0]->GetWingState(), WingState::TUCKED);
  EXPECT_GT(highest, 1);
}

TEST(TailAndWingTest, ADeadDogLosesItsTail) {
  MoodyDog dog;
  std::vector<Ref<Object>> dogParts;
  dog.tail.OnDie({}, dogParts);
  ASSERT_EQ(dogParts.size(), 1u);
  EXPECT_EQ(dogParts[0]->name, "Dog Tail");
  dog.FeelAll(0);
  dog.trial.TickFor(0.2f);
  EXPECT_EQ(dog.tail.GetTailState(), TailState::NEUTRAL);
}
