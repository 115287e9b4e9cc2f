#include <gmock/gmock.h>

#include "core/space/RaycastUtil.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/body/legs/SmartMotion.h"
#include "dog/body/physics/ConfigurableJointToggler.h"
#include "dog/body/physics/Unbouncable.h"
#include "dog/body/walking/InputSimulator.h"
#include "engine/physics/Physics.h"

TEST(SmartMotionTest, PlaysItsKeyframesAndCallsBackOnce) {
  DogTrial trial({});
  const auto Play = [&](std::vector<float> times, int& calls) {
    const Ref<SmartMotion> motion = trial.hub->bodyFront->Add<SmartMotion>();
    motion->associatedController = trial.hub;
    for (const float time : times) motion->AddKeyframe(time, {}, false, false, false, 4);
    motion->StartMotion([&calls] { ++calls; });
    return motion;
  };
  int calls = 0;
  Ref<SmartMotion> motion = Play({0.5f, 0, 0.25f}, calls);
  trial.TickFor(0.7f);
  EXPECT_EQ(calls, 0);
  trial.TickFor(0.1f);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(motion);

  motion = Play({0.5f}, calls);
  trial.TickFor(0.1f);
  motion->StopMotion();
  trial.TickFor(1);
  EXPECT_EQ(calls, 1);
}

TEST(InputSimulatorTest, HoldsKeysForEveryDogOrForOne) {
  DogTrial trial({});
  trial.hub->inputSim = trial.world.Make("Input")->Add<InputSimulator>();
  trial.hub->inputSim->SimulateInputList({Key::W});
  EXPECT_TRUE(trial.hub->KeyDown(Key::W));
  EXPECT_FALSE(trial.hub->KeyDown(Key::S));
  trial.hub->inputSim->SimulateInputForDog(trial.dog, {Key::S});
  trial.hub->inputSim->SimulateInputForDog(trial.world.Make("Another dog"), {Key::A});
  EXPECT_TRUE(trial.hub->KeyDown(Key::S));
  EXPECT_FALSE(trial.hub->KeyDown(Key::A));
  trial.hub->inputSim->ClearInputForDog(trial.dog);
  EXPECT_FALSE(trial.hub->KeyDown(Key::S));
  trial.hub->inputSim->ClearInput();
  EXPECT_FALSE(trial.hub->KeyDown(Key::W));
}

TEST(ConfigurableJointTogglerTest, BuildsAllJointsAgainAsTheyWere) {
  World world;
  world.Get<Physics>().gravity = {};
  const Ref<Object> frame = world.Make("Frame"), door = world.Make("Door", frame);
  frame->Add<Body>();
  door->Add<Body>();
  for (const float force : {100.f, 200.f}) {
    const Ref<Joint> joint = door->Add<Joint>();
    joint->settings = JointSettings::Fixed(frame->Get<Body>());
    joint->settings.breakForce = force;
  }
  frame->Add<ConfigurableJointToggler>();
  world.Tick(0.02f);
  frame->Deactivate();
  world.Tick(0.02f);
  door->SetLocalPosition({0, 3, 0});
  frame->Activate();
  world.Tick(0.02f);
  const std::vector<Ref<Joint>> joints = door->GetAll<Joint>();
  ASSERT_EQ(joints.size(), 2u);
  EXPECT_EQ(joints[1]->settings.breakForce, 200);
  EXPECT_EQ(door->LocalPose().position, Vector3{});
}

TEST(UnbouncableTest, HoldsThingsDownExceptInTheAirStreamOfAPipe) {
  for (const bool isInStream : {false, true}) {
    World world;
    AddTrialFloor(world);
    const Ref<Object> stream = world.Make("Stream"), ball = world.Make("Ball");
    stream->layer = isInStream ? Layers::flyzoneLayer : Layers::triggerLayer;
    stream->Add<BoxCollider>()->MakeTrigger();
    ball->SetPosition({0, 0.5f, 0});
    const Ref<Collider> skin = ball->Add<BallCollider>();
    const Ref<Body> body = ball->Add<Body>();
    body->mass = 5;
    const Ref<Unbouncable> damper = ball->Add<Unbouncable>();
    for (int i = 0; i < 25; ++i) world.Tick(0.02f);
    body->SetVelocity({0, 4, 0});
    damper->Touched({*skin, *world.Find("Floor")->Get<Collider>()});
    EXPECT_EQ(body->Velocity().y, 0);
    body->SetVelocity({0, 4, 0});
    world.Tick(0.02f);
    EXPECT_EQ(body->Velocity().y > 3, isInStream);
  }
}
