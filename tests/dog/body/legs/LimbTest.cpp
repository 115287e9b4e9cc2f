#include "dog/body/legs/Limb.h"

#include <gmock/gmock.h>

#include "dog/body/developer/DogTrials.h"
#include "dog/body/physics/PhysicalAnimationUtil.h"
#include "engine/physics/Physics.h"

using testing::Test;

struct LimbTest : Test {
  DogTrial trial{{}};
  LegController& hub = *trial.hub;
  Ref<Object> leg = hub.GetAllLegs()[0];
  Limb& limb = *hub.GetCachedLimbForLeg(*leg);
  const JointSettings& Hip() { return leg->Parent()->Child(0)->Get<Joint>()->settings; }
  const float tight = Hip().angularXDrive.spring, limit = Hip().highAngularXLimit.limit;
};

TEST(PhysicalAnimationUtilTest, TurnsAnErrorIntoATorque) {
  const auto About = [](float now, float target, float speed, float stiffness) {
    return PhysicalAnimationUtil::GetTorqueForTargetAngle({now, 0, 0}, {target, 0, 0}, {speed, 0, 0}, stiffness).x;
  };
  EXPECT_FLOAT_EQ(About(20, 0, 0.5f, 30), -56.25f);
  EXPECT_FLOAT_EQ(About(350, 10, 1, 1), 3.75f) << "the shorter way goes through 0";
  EXPECT_FLOAT_EQ(About(5, 0, 1, 30), 0);
  EXPECT_FLOAT_EQ(About(120, 0, 1, 1), -120) << "full from 85 degrees on";
}

TEST_F(LimbTest, GivesOutWhenItIsWeakAndComesBackWhenItIsStrong) {
  limb.SetLimbStrength(0);
  EXPECT_TRUE(limb.IsResting());
  EXPECT_EQ(hub.GetLimbStrength(*leg, false), 0);
  EXPECT_FLOAT_EQ(Hip().angularXDrive.spring, tight / 2);
  trial.TickFor(17.5f);
  EXPECT_TRUE(limb.IsResting());
  trial.TickFor(1);
  EXPECT_FALSE(limb.IsResting());
  EXPECT_GE(limb.GetRawLimbStrength(), 0.9f);

  limb.SetLimbStrength(0.4f);  // strained for two seconds
  trial.TickFor(1.9f);
  EXPECT_FALSE(limb.IsResting());
  trial.TickFor(0.2f);
  EXPECT_TRUE(limb.IsResting());
}

TEST_F(LimbTest, IsSlackWhileAnyModifierHolds) {
  const int forGood = limb.RequestSleep();
  const int briefly = limb.AddMod({0.25f, 1, 1, 1}, 0.1f);
  EXPECT_EQ(hub.GetLimbStrength(*leg, true), 0);
  trial.TickFor(0.2f);
  limb.RemoveMod(briefly);  // long gone
  EXPECT_TRUE(limb.IsSuppressed());
  limb.RequestWakeUp(forGood);
  EXPECT_FALSE(limb.IsSuppressed());
  EXPECT_FLOAT_EQ(Hip().angularXDrive.spring, tight);
}

TEST_F(LimbTest, FadesTorquesTowardsTheLimitsOfTheHip) {
  const auto Fade = [&](float torque, TorqueDamping damping) {
    trial.world.clock.frameNumber++;  // angles are looked up once a frame
    return limb.ModifyTorqueFromJointLimits({0, 0, torque}, {.damping = damping}).z;
  };
  const Ref<Object> hip = leg->Parent()->Child(0);
  const auto Turn = [&](float degrees) { hip->SetRotation(Quaternion::FromAngles({0, 0, 180 + degrees})); };
  Turn(limit / 2);
  EXPECT_NEAR(Fade(10, TorqueDamping::RoomLeft), 5, 0.01f);
  EXPECT_NEAR(Fade(-10, TorqueDamping::RoomLeft), -10, 0.01f) << "back to rest";
  EXPECT_NEAR(Fade(10, TorqueDamping::None), 10, 0.01f);
  Turn(limit + 5);
  EXPECT_NEAR(Fade(10, TorqueDamping::RoomLeft), 0, 0.01f);
}

TEST_F(LimbTest, PinsItsFootAndSetsABrokenPinAgain) {
  trial.TickFor(0.5f);
  hub.PlantLegs();
  EXPECT_EQ(hub.GetNumPlantedLegs(), 4);
  Body& foot = *hub.GetFootForLeg(*leg)->Get<Body>();
  const Vector3 place = foot.Position();
  hub.bodyFront->Get<Body>()->AddImpulse({0, 0, 10});
  trial.TickFor(0.1f);
  EXPECT_LT((foot.Position() - place).Length(), 0.01f);

  foot.AddImpulse({0, 60, 0});
  trial.Tick();
  EXPECT_FALSE(limb.IsLegPlanted());
  trial.TickFor(2);
  EXPECT_TRUE(limb.IsLegPlanted());
  hub.UnplantLegs();
  EXPECT_EQ(hub.GetNumPlantedLegs(), 0);
}
