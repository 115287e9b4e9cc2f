/*
 * Bounces and endless loops run on a button while simulated time passes, and scale, angle and
 * notes are read back. Callbacks made with Note() add a name, and Notes() hands over the names
 * gathered since it was last read. Run moves time on even when given 0, so a hundred hovers are
 * enough for a bounce to end.
 */
#include "engine/drawing/meshes/Animator.h"
#include "presentation/Stage.h"
#include "presentation/motion/ElementBouncer.h"
#include "presentation/motion/InchwormBounce.h"
#include "presentation/motion/developer/Loops.h"

using testing::ElementsAre;
using Style = Inchworm::EaseStyle;

class BounceTest : public Stage {
 protected:
  Ref<Object> button = world.Make("Button", world.Make("Screen"));
  void Hover() {
    button->Tell(&Component::PointerOver, {});
    Run(0);
  }
};

TEST_F(BounceTest, OneBounceAHover) {
  const Ref<InchwormBounce> bounce = button->Add<InchwormBounce>();
  const Ref<Animator> animator = button->Add<Animator>();
  Log::isPrinted = false;  // it has nothing to play
  button->SetLocalScale({2, 2, 2});
  bounce->RegisterBounceStartEvent(Note("start"));
  bounce->RegisterBounceEndEvent(Note("end"));
  Run(0);
  for (int i = 0; i < 100; ++i) Hover();
  EXPECT_THAT(Notes(), ElementsAre("start", "end"));
  button->Tell(&Component::PointerLeft, {});
  Hover();
  EXPECT_FALSE(animator->IsEnabled());
  // The restart measures from the resting size 2 and so begins at its half, 1, although the
  // running bounce has already changed the scale. The interrupted bounce reports no end, so the
  // notes below hold two starts and one end.
  bounce->RequestBounce();  // from its full size
  EXPECT_NEAR(button->Scale().x, 1, 1e-4f);
  bounce->StopBounce();
  EXPECT_TRUE(animator->IsEnabled());
  EXPECT_EQ(button->LocalPose().scale, (Vector3{2, 2, 2}));
  EXPECT_EQ(button->Parent()->name, "Screen");
  EXPECT_THAT(Notes(), ElementsAre("start", "start", "end"));

  // An inverted bounce ends at scale zero and does not come back to 2.
  bounce->invertBounce = true;
  bounce->RequestBounce();
  Run(0.6f);
  EXPECT_EQ(button->Scale(), Vector3());
  Log::isPrinted = true;
}

TEST_F(BounceTest, ABounceWaitsForItsComponentToBegin) {
  button->Deactivate();
  const Ref<InchwormBounce> bounce = button->Add<InchwormBounce>();
  bounce->bounceOnEnable = bounce->startInvisible = true;
  bounce->bounceStartDelay = 0.1f;
  button->Activate();
  EXPECT_FALSE(bounce->IsBouncing());
  Log::isPrinted = false;
  Run(0);
  Log::isPrinted = true;
  EXPECT_TRUE(Log::Has("This object will never be visible"));
  EXPECT_FALSE(button->IsActive());
  Run(0.1f);
  EXPECT_TRUE(button->IsActive() && bounce->IsBouncing());
}

TEST_F(BounceTest, RequestsQueueOrOverwrite) {
  const Ref<ElementBouncer> bouncer = button->Add<ElementBouncer>();
  const auto Request = [&](float size, const std::string& name) {
    bouncer->RequestBounce({{}, {size, size, size}, 0.2f, false, Style::Linear, Note(name)});
  };
  Request(1, "first");
  Request(2, "second");
  Request(3, "third");
  // The first request is over by now and the second is in mid-bounce, so the scale is off its
  // resting 1.
  Run(0.22f);
  EXPECT_THAT(Notes(), ElementsAre("first"));
  EXPECT_LT(button->Scale().x, 1);
  bouncer->RequestBounceOut(Style::Linear, Note("out"));  // the second is told, the third dropped
  EXPECT_THAT(Notes(), ElementsAre("second"));
  EXPECT_EQ(button->Scale().x, 1);
  Run(0.8f);
  EXPECT_THAT(Notes(), ElementsAre("out"));
  EXPECT_EQ(button->Scale().x, 0);
}

TEST_F(BounceTest, LoopsGoOn) {
  const Ref<ElementRotationLoop> swing = button->Add<ElementRotationLoop>();
  swing->rotVals = {{0, 0, 10}, {0, 0, -10}};
  swing->rotTimes = {1, 1};
  const Ref<InchwormScaleLoop> pulse = world.Make("Heart")->Add<InchwormScaleLoop>();
  pulse->scaleValues = {{2, 2, 2}, {1, 1, 1}};
  pulse->scaleTimes = {0.5f, 0.5f};
  // Brings the angle between -180 and 180, so that a swing to -10 which is read as 350 still
  // counts as -10.
  const auto Angle = [&] { return std::remainder(button->LocalPose().rotation.Angles().z, 360.f); };
  Run(0.48f);
  EXPECT_NEAR(Angle(), 5, 0.5f);
  // About 1.5 s in all: halfway from 10 to -10 the angle is 0, and the pulse has just grown to 2
  // for the second time.
  Run(0.98f);
  EXPECT_NEAR(Angle(), 0, 0.5f);
  EXPECT_GT(pulse->object->Scale().x, 1.5f);
  pulse->ForceCancel();
  Run(1);
  EXPECT_EQ(pulse->object->Scale().x, 1);
}
