#include "dog/body/walking/LegGroup.h"

#include <gmock/gmock.h>

#include "dog/body/developer/DogTrials.h"

static constexpr float step = 0.02f;

/// One second long; negative about z in its first half.
static LegGroup GroupFrom(float offset) {
  LegGroup group;
  group.initialOffset = offset;
  group.animationStates = {{.torque = {Curve(), Curve(), Curve{{{0, -10}, {0.5f, -10}, {0.51f, 10}, {1, 10}}}}}};
  group.Initialize();
  return group;
}

TEST(LegGroupTest, GroupsKeepTheirPlaceInTheRhythm) {
  LegGroup first = GroupFrom(0), second = GroupFrom(0.5f);
  int opposed = 0;
  for (int i = 0; i < 50 * 60; ++i) {
    const float a = first.EvaluationRotation(step).z, b = second.EvaluationRotation(step).z;
    if (i < 24) EXPECT_EQ(b, 0);  // it waits for its own moment
    else opposed += a * b < 0;
    EXPECT_EQ(first.IsMovingUp(), a < 0);
    first.AddActiveTime(step);
    second.AddActiveTime(step);
  }
  EXPECT_GT(opposed, 50 * 60 * 9 / 10);  // after a minute, too
}

TEST(LegGroupTest, ACycleWaitsForTheFootToStand) {
  DogTrial trial({});
  const Ref<Object> foot = trial.hub->GetAFoot();
  LegGroup group = GroupFrom(0);
  group.groundedRequirements = {foot};
  group.Initialize();
  const auto Torque = [&] {
    group.CheckRequirements();
    const float torque = group.EvaluationRotation(step).z;
    group.AddActiveTime(step);
    return torque;
  };
  trial.dog->SetPosition({0, 3, 0});
  for (int i = 0; i < 70; ++i) EXPECT_EQ(Torque(), 0);
  trial.dog->SetPosition({0, 0, 0});
  EXPECT_LT(Torque(), 0);  // in the middle of the curve, which has run on
  trial.dog->SetPosition({0, 3, 0});
  EXPECT_LT(Torque(), 0);  // in the air it plays on to the cycle's end
  for (int i = 0; i < 40; ++i) Torque();
  EXPECT_EQ(Torque(), 0);
}
