/*
 * Checks the mixer's two lists, the sounds that play now and the log of those that began, with the
 * newest entry first.
 */
#include "presentation/audio/developer/AudioMixingTool.h"

#include "AudioWorld.h"

using AudioMixingToolTest = AudioWorld;

TEST_F(AudioMixingToolTest, ListsWhatPlaysAndWhatBegan) {
  AudioMixingTool& tool = *world.Make("Mixer")->Add<AudioMixingTool>();
  const Ref<Object> dog = world.Make("Dog");
  sound.PlayWith("pipe_whoosh", world.Make("Mouth", dog), {.volume = 0.5f});
  sound.Play("thud_hard");
  Wait(0.02f);
  ASSERT_EQ(tool.Log().size(), 2u);
  EXPECT_THAT(tool.Log()[0], testing::StartsWith("SFX_Objects: thud_hard: thud_hard"));
  // The sound sits on the mouth, but the topmost parent is named.
  EXPECT_EQ(tool.Log()[1], "SFX_Ambience: pipe_whoosh: pipe_whoosh\n    Parent: Dog (50%)");
  EXPECT_EQ(tool.Playing().size(), 2u);

  tool.logSpammedSounds = false;
  Wait(0.02f);
  EXPECT_EQ(tool.Playing().size(), 1u);
  // Each round logs one line, as thud_soft is left out while spammed sounds are off. 250 lines
  // exceed the 200 that are kept.
  for (int i = 0; i < 250; ++i) {
    sound.Play("thud_soft");
    sound.Play("button_down");
    Wait(0.02f);
  }
  EXPECT_EQ(tool.Log().size(), 200u) << "the oldest are forgotten";
  EXPECT_THAT(tool.Log(), testing::Each(testing::StartsWith("Interface: button_down")));
}
