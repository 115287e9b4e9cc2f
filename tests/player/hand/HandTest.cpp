/*
 * Plays a home with dogs through pointer, wheel, key and touch input, and checks what the hand
 * does to whatever it holds. Some tests call PickupObject directly, while others go the whole way
 * from a press on the screen. Results are read from the physics bodies, the dog's mind and the
 * goal counters after frames have run. Since input and physics move on only with those frames, the
 * waits between steps are part of each test.
 */
#include "core/objects/ObjectUtil.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/physics/Joint.h"
#include "player/PlayedHome.h"
#include "player/petting/DogPettingController.h"
#include "player/ring/ObjectIndicatorManager.h"
#include "progression/goals/GoalsController.h"

namespace {
struct Hand : PlayedHome {
  // Rubs by swaying the pointer 8 pixels to either side, about three times a second (20 / 2π). The
  // part's position is read anew at each step, so the pointer follows a body that moves. The loop
  // counts one frame for each Point.
  void Stroke(const Object& part, float seconds) {
    for (float t = 0; t < seconds; t += 1 / frameRate)
      Point(PixelOf(part.Position()) + Vector2{8 * std::sin(20 * t), 0});
  }
  // Puts mass and angular drag of each body in turn into one flat list. Two lists can be compared
  // only while the dog keeps the same bodies in the same order.
  std::vector<float> MassesAndDrags() const {
    std::vector<float> all;
    for (const Ref<Body>& body : pickle->GetAllBelow<Body>()) all.insert(all.end(), {body->mass, body->angularDrag});
    return all;
  }
};
}  // namespace

TEST(ClickWindows, AreLongerWhereFramesAreSlow) {
  for (const auto& [rate, window] : {std::pair{10.f, 0.6f}, {20.f, 0.5667f}, {200.f, 0.4f}}) {
    ClickWindow click;
    // Feeds one second of equal frames, such as ten of 0.1 s, so that the window can settle on the
    // rate. The checks then lie 5 ms to either side of its end: at 10 frames a second 0.595 s
    // passes and 0.605 s does not.
    for (int i = 0; i < rate; ++i) click.Measure(1 / rate);
    click.Open(0, {});
    EXPECT_TRUE(click.IsValidClick(window - 0.005, {6, 0})) << rate;
    EXPECT_FALSE(click.IsValidClick(window + 0.005, {})) << rate;
    click.Open(0, {});
    // Seven pixels is too far, where six was still a click. The second call runs only because the
    // first gave false, and it must fail too although it is on the spot: a refused click uses up
    // the window.
    EXPECT_FALSE(click.IsValidClick(0, {7, 0}) || click.IsValidClick(0, {}));
  }
}

TEST_F(Hand, GivesADogItsMassesAndDragsBack) {
  const std::vector<float> before = MassesAndDrags();
  const Ref<Object> leg = pickle->Get<LegController>()->GetAllLegs().front();
  hand->PickupObject(leg, leg->Position());
  EXPECT_TRUE(hand->carryingDog);
  EXPECT_NE(MassesAndDrags(), before);
  // Locking the hand must let go of the dog and undo its changes, just as a normal drop does.
  hand->DisableGrabber(LockReason::TUTORIAL);
  EXPECT_FALSE(hand->GetGrabbedObject());
  EXPECT_THAT(MassesAndDrags(), testing::Pointwise(testing::FloatEq(), before));

  // The drag is 25 at pickup and becomes 0 while the dog is held. Dropping must keep the 0;
  // writing back the value noted at pickup would leave the chest stiff for good.
  Body& chest = *pickle->Get<LegController>()->bodyFront->Get<Body>();
  chest.angularDrag = 25;  // its wings flutter when it is picked up, but no longer when it is put down
  hand->PickupObject(leg, leg->Position());
  chest.angularDrag = 0;
  hand->DropObject();
  EXPECT_EQ(chest.angularDrag, 0);
  EXPECT_FALSE(Global<ObjectIndicatorManager>()->IsContextMenuActiveForObject(pickle));
}

TEST_F(Hand, LiftsADogByALeg) {
  const auto legs = pickle->Get<LegController>();
  const Ref<Object> leg = legs->GetAllLegs().front();
  // The leg is what gets held, but the height is measured at the chest, so the test passes only if
  // the leg pulls the body up with it.
  const float before = legs->bodyFront->Position().y;
  Press();
  hand->PickupObject(leg, leg->Position());
  for (int i = 0; i < 4; ++i) Do({Kind::Wheel, {0, 1}});  // three metres
  Wait(2);
  EXPECT_GT(legs->bodyFront->Position().y, before + 1);
}

TEST_F(Hand, ADogThatHopsWhereItWantsToGoPausesInTheHand) {
  const auto legs = pickle->Get<LegController>();
  // Leaves the dog with legs on one side only, so that it has to hop. The pair is taken by
  // reference because a copy would leave the real dog whole.
  for (LegPair& pair : legs->legPairs) pair.leftLeg = nullptr;
  // With its mind off, nothing but the walk set up here decides where the dog goes.
  pickle->Get<DogAI>()->SetEnabled(false);
  legs->walkControllerRef->SetTrainingMode();
  legs->walkControllerRef->SetFacingTarget(world.Find("Ball"));
  legs->StartSimulatedWalk();
  Press();
  hand->PickupObject(legs->bodyFront, legs->bodyFront->Position());
  for (int i = 0; i < 4; ++i) Do({Kind::Wheel, {0, 1}});
  bool hasPaused = false;
  for (int i = 0; i < 180; ++i) {
    Frame();
    // One frame without bucking among the 180 is enough, and later hops do not clear the flag.
    hasPaused |= !legs->buckRef->IsBucking();
  }
  EXPECT_TRUE(hasPaused);
}

TEST_F(Hand, StopsADogOnItsWayToDig) {
  const auto mind = pickle->Get<DogAI>();
  mind->TryRunIndicatorBehavior(IndicatorAction::DOG_DIG_HERE);
  Wait(0.3f);
  // Without this check the later one, that no behavior is left, would also pass for a dog that
  // never set out.
  ASSERT_TRUE(mind->GetCurrentBehavior());
  Point(PixelOf(pickle->Get<LegController>()->bodyFront->Position()));
  Press();
  // Longer than the longest click window tested above, 0.6 s, so the press cannot pass for a
  // click.
  Wait(0.7f);
  EXPECT_TRUE(hand->carryingDog);
  EXPECT_FALSE(mind->GetCurrentBehavior());
  // Stopping the current behavior is not enough: a new wish to dig must also come to nothing while
  // the dog is held.
  pickle->Get<DogDenController>()->RequestScratchAtGround({});  // what it wants next
  EXPECT_FALSE(pickle->Get<DogDenController>()->IsDigging());
}

TEST_F(Hand, ADogStaysWholeHoweverItIsShakenAndTossed) {
  const Ref<Object> chest = pickle->Get<LegController>()->bodyFront;
  float apart = 0, speed = 0;
  // Moves the pointer by the same number of pixels in each frame and keeps the highest chest speed
  // and the widest joint gap seen. Only joints with a locked x axis count, as others may part by
  // design.
  const auto Watch = [&](float pixels, int frames) {
    for (int i = 0; i < frames; ++i) {
      Point(world.Get<Input>().Pointer() + Vector2{pixels, 0});
      speed = std::max(speed, chest->Get<Body>()->Velocity().Length());
      for (const Ref<Joint>& joint : pickle->GetAllBelow<Joint>())
        if (joint->settings.xMotion == JointMotion::Locked)
          apart = std::max(apart, (joint->Anchor() - joint->ConnectedAnchor()).Length());
    }
  };
  Point(PixelOf(chest->Position()));
  Press();
  for (int i = 0; i < 6; ++i) Do({Kind::Wheel, {0, 1}});
  // Eight sweeps of 7 frames at 60 pixels, 420 pixels each way. Their number is even, so the
  // pointer ends where it began.
  for (int i = 0; i < 8; ++i) Watch(i % 2 ? -60 : 60, 7);
  EXPECT_LT(apart, 0.2f);
  Watch(0, 40);
  // Forty quiet frames have let the swinging die down; clearing both peaks now makes the next
  // figures those of the toss alone.
  apart = speed = 0;
  Press(Key::MouseRight);
  Watch(0, 120);
  EXPECT_LT(apart, 0.3f);
  // The lower bound proves that the dog was really thrown, the upper one that the joints did not
  // fling it off.
  EXPECT_GT(speed, 8);
  EXPECT_LT(speed, 25);
}

TEST_F(Hand, CarriesAsFarAtAnyFrameRateAndOutlivesWhatItCarries) {
  const Ref<Object> ball = world.Find("Ball");
  for (const float rate : {30.f, 144.f}) {
    frameRate = rate;
    Point(PixelOf(ObjectUtil::GetObjCenter(ball)));
    Press();
    // The second round goes back by the same 100 pixels, so both rates cover the same way.
    Move({rate == 30 ? 100.f : -100.f, 0}, 0.5f);
    Wait(0.5f);
    EXPECT_NEAR(PixelOf(ObjectUtil::GetObjCenter(ball)).x, world.Get<Input>().Pointer().x, 12) << rate;
    // Released after the first round only. In the second the ball is still in the hand when it is
    // removed, and the hand has to notice that by itself.
    if (rate == 30) Release();
  }
  ball->Remove();
  Wait(0.1f);
  EXPECT_FALSE(hand->carryingObject);
}

TEST_F(Hand, ChoosesADogThatAFingerJustMisses) {
  Ref<Object> chosen;
  hand->EnterDogSelectionMode([&](const Hit& hit) { chosen = &hit.object->Root(); });
  Vector2 beside = PixelOf(mop->Get<LegController>()->bodyFront->Position());
  // Walks right in steps of 4 pixels until the ray no longer hits the dog. Something must lie
  // behind it, since the hit is followed without a check.
  do Point(beside += {4, 0});
  while (&hand->CastUnderPointer()->object->Root() == mop.Get());
  // Touches are given as fractions of a 1280 by 720 screen. Began and ended on one spot make a
  // tap, which must still find the dog that the exact ray has just missed.
  Do({Kind::TouchBegan, {beside.x / 1280, beside.y / 720}});
  Do({Kind::TouchEnded, {beside.x / 1280, beside.y / 720}});
  EXPECT_EQ(chosen, mop);
}

TEST_F(Hand, PettingCalmsSomeDogsAndAngersOthers) {
  const auto petting = Global<DogPettingController>();
  const auto brain = pickle->Get<DoggyBrain>();
  const Ref<Object> chest = pickle->Get<LegController>()->bodyFront;
  petting->SetPettingMode(true);
  for (const bool likesIt : {false, true}) {
    const GoalCondition goal = likesIt ? GoalCondition::PET_DOG : GoalCondition::PET_UNPETTABLE_DOG;
    // The counter is static and may already hold something, so only its growth by one is checked.
    const int counted = GoalsController::GetCounterForCondition(goal);
    brain->personality.pettablePersonality =
        likesIt ? PettablePersonalityType::LIKES_PETTING : PettablePersonalityType::DISLIKES_PETTING;
    // A higher figure means a calmer dog: strokes must lift it above 0.6 for a dog that likes them
    // and must not for one that doesn't.
    brain->SetNeed(Need::Anger, 0.6f);
    Point(PixelOf(chest->Position()));
    Press();
    Stroke(*chest, 2.5f);
    EXPECT_FALSE(pickle->Get<DogAI>()->AIEnabled);
    EXPECT_EQ(brain->GetCurrentAnger() > 0.6f, likesIt);
    // The petting ends here, while the button is still down. The Release that follows must not
    // count it a second time.
    hud->DisableBG(LockReason::TUTORIAL);  // a screen takes the dog out of the hand
    Release();
    hud->EnableBG(LockReason::TUTORIAL);
    EXPECT_TRUE(pickle->Get<DogAI>()->AIEnabled);
    EXPECT_EQ(GoalsController::GetCounterForCondition(goal), counted + 1);
  }
  EXPECT_FALSE(hand->DragEnabled());
  petting->SetPettingMode(false);
  EXPECT_TRUE(hand->DragEnabled());
}

TEST_F(Hand, ARubbedBellyMakesTheBackLegsKick) {
  const auto legs = pickle->Get<LegController>();
  pickle->SetWorldPose({{0, -5, 0}, Quaternion::About({1, 0, 0}, 90), pickle->Scale()});  // the belly to the camera
  // Holds both ends of the body still, so that travel measured at a leg comes from the leg and not
  // from a dog rolling over.
  for (const Ref<Object>& part : {legs->bodyFront, legs->bodyBack}) part->Get<Body>()->isKinematic = true;
  Global<DogPettingController>()->SetPettingMode(true);
  Wait(2);
  const Ref<Object> leg = legs->GetLegsForBodySegment(*legs->bodyBack).front();
  // Adds up the distances between samples taken around eight acts of a quarter second. A leg that
  // kicks and returns to its place would show almost nothing if only start and end were compared.
  const auto TravelOfLeg = [&](const auto& act) {
    float travel = 0;
    for (int i = 0; i < 8; ++i) {
      const Vector3 before = leg->Position();
      act();
      travel += (leg->Position() - before).Length();
    }
    return travel;
  };
  Point(PixelOf(legs->bodyFront->Position()));
  Press();
  Wait(2);
  // Measured with the button already down on the belly, so the two figures differ only by the
  // rubbing.
  const float resting = TravelOfLeg([&] { Wait(0.25f); });
  const float rubbed = TravelOfLeg([&] { Stroke(*legs->bodyFront, 0.25f); });
  EXPECT_GT(rubbed, resting + 0.5f);
}
