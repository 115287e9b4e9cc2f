/*
 * Plays the animation tests/GearBox on a small tree of objects and checks the states it passes
 * through and the values it writes. The animator sits on Machine and moves the Gear below it and
 * the sprite on the Lamp below that. Flags, triggers and Play choose the state, and Run lets time
 * pass so that it takes effect.
 */
#include "engine/drawing/meshes/Animator.h"

#include "engine/drawing/Studio.h"
#include "engine/drawing/flat/Sprite.h"

class AnimatorTest : public Studio {
 protected:
  AnimatorTest() {
    gear = world.Make("Gear", machine);
    lamp = world.Make("Lamp", gear)->Add<SpriteRenderer>();
    animator = machine->Add<Animator>();
    animator->animation = "tests/GearBox";
  }
  void Run(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.02f) world.Tick(0.02f);
  }
  Ref<Object> machine = world.Make("Machine"), gear;
  Ref<SpriteRenderer> lamp;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, FlagsAndTriggersLeadFromStateToState) {
  Run(0.1f);
  EXPECT_EQ(animator->State(), "Idle");
  animator->Set("fast", true);
  Run(0.1f);
  EXPECT_EQ(animator->State(), "Fast");
  animator->Trigger("Flash");
  Run(0.3f);
  EXPECT_EQ(animator->State(), "Flash");
  // A trigger is used up by the change it causes, whereas a flag stays set.
  EXPECT_FALSE(animator->IsSet("Flash"));
  Run(0.3f);
  EXPECT_EQ(animator->State(), "Fast");  // through its start
  animator->Set("fast", false);
  Run(0.1f);
  EXPECT_EQ(animator->State(), "Idle");
}

TEST_F(AnimatorTest, MovesPlacesAnglesFieldsAndSwitches) {
  animator->Set("fast", true);
  animator->Play("Fast");
  Run(0.5f);
  EXPECT_NEAR(gear->LocalPose().position.x, 1, 0.05f);
  EXPECT_LT(AngleBetween(gear->LocalPose().rotation, Quaternion::About({0, 0, 1}, 180)), 8);
  EXPECT_NEAR(lamp->color.a, 0.5f, 0.03f);
  // 2.1 s are over. At the pace seen above, 1 m in 0.5 s, 0.2 m is what the first 0.1 s of a new
  // round gives.
  Run(1.6f);  // it loops
  EXPECT_NEAR(gear->LocalPose().position.x, 0.2f, 0.1f);
  animator->Play("Flash");
  Run(0.04f);
  EXPECT_FALSE(gear->IsActive());
  // A disabled animator writes nothing more, so the gear stays active when the test switches it
  // on.
  animator->Disable();
  gear->Activate();
  Run(0.1f);
  EXPECT_TRUE(gear->IsActive());
}

TEST_F(AnimatorTest, GoesOverFromWhatWasThere) {
  gear->SetLocalPosition({-4, 0, 0});
  // Goes over within 1 s from where the gear stands, so halfway between -4 and 4 it is near 0.
  animator->Play("Out", 1);
  Run(0.5f);
  EXPECT_NEAR(gear->LocalPose().position.x, 0, 0.1f);
  Run(0.6f);
  EXPECT_NEAR(gear->LocalPose().position.x, 4, 0.01f);
}

TEST_F(AnimatorTest, NamesWhatItCannotFind) {
  // Emptied so that the words can come from this test alone, and kept from printing because these
  // errors are wanted.
  Log::Clear();
  Log::isPrinted = false;
  animator->Play("Wrong");
  animator->Play("Nothing");
  Run(0.1f);
  Log::isPrinted = true;
  for (const char* words : {"tests/GearBox.json: there is no state \"Nothing\"", "moves \"Wheel\", which is not there",
                            "moves the number \"SpriteRenderer.colour.a\""})
    EXPECT_TRUE(Log::Has(words)) << words;
}
