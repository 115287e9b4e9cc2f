/*
 * Checks the volume settings, the locks that silence sounds in the world, and that the songs
 * exist. A setting multiplies the volume a category was designed with, so the designed volumes are
 * read before anything is changed. Locks are held by reason and fade the sounds on their own,
 * apart from the settings.
 */
#include "AudioWorld.h"

using SFXOverlordTest = AudioWorld;

TEST_F(SFXOverlordTest, VolumesScaleWhatWasDesigned) {
  const float music = sound.CategoryVolume("Music"), dogs = sound.CategoryVolume("SFX_Dogs");
  overlord.SetSFXVolume(0.5f);
  overlord.SetMusicVolume(0.8f);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("SFX_Dogs"), 0.5f * dogs);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("Interface"), 0.5f);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("Music"), 0.8f * music);

  // The smaller of setting and ceiling is heard, and only the setting is kept.
  overlord.SetMusicVolumeOverride(true, 0.3f);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("Music"), 0.3f * music);
  EXPECT_FLOAT_EQ(overlord.GetMusicVolume(), 0.8f);
  overlord.SetMusicVolume(0.1f);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("Music"), 0.1f * music);
  overlord.SetMusicVolumeOverride(false, 1);
  overlord.SetSFXVolume(1.5f);
  // Settings are held between 0 and 1, so 1000 gives the designed volume and no more.
  overlord.SetMusicVolume(1000);
  EXPECT_EQ(overlord.GetSFXVolume(), 1);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("SFX_Dogs"), dogs);
  EXPECT_FLOAT_EQ(sound.CategoryVolume("Music"), music);
  overlord.SetSFXVolume(-0.2f);
  EXPECT_EQ(sound.CategoryVolume("Interface"), 0);
}

TEST_F(SFXOverlordTest, TheFirstLockSilencesTheWorldAndTheLastUnlockBringsItBack) {
  // Only the first is a sound of the world. The delay of 9 seconds keeps the second from ending
  // during the test, which takes about three.
  const std::vector<PlayingSound> all = {sound.Play("pipe_whoosh"), sound.Play("tutorial_popup_open", {.delay = 9}),
                                         sound.PlayMusic("music_placement")};
  // Divided by the category's volume, so that what remains is the effect of the locks.
  const auto Volumes = [&] {
    std::vector<float> heard;
    for (const PlayingSound& playing : all)
      heard.push_back(playing.HeardVolume() / sound.CategoryVolume(playing.Category()));
    return heard;
  };
  using testing::ElementsAre;
  using testing::FloatNear;
  overlord.LockInWorldSFX(LockReason::GUT_GUI);
  // The same reason twice counts once, as the single unlock below shows.
  overlord.LockInWorldSFX(LockReason::GUT_GUI);
  Wait(0.5f);
  // Half of a fade that takes a second.
  EXPECT_THAT(Volumes(), ElementsAre(FloatNear(0.5f, 0.02f), 1, 1));
  overlord.LockInWorldSFX(LockReason::PAUSE_MENU);
  Wait(1);
  overlord.UnlockInWorldSFX(LockReason::GUT_GUI);
  // A reason that was not locked changes nothing; the pause menu still holds the silence.
  overlord.UnlockInWorldSFX(LockReason::FLORA_GUI);
  Wait(0.5f);
  EXPECT_THAT(Volumes(), ElementsAre(0, 1, 1));
  overlord.UnlockInWorldSFX(LockReason::PAUSE_MENU);
  Wait(1.1f);
  EXPECT_THAT(Volumes(), ElementsAre(1, 1, 1));
}

TEST_F(SFXOverlordTest, AllSoundsAndSongsAreThere) {
  EXPECT_FALSE(Log::Has("which is missing."));
  EXPECT_EQ(Sound::Playlist("pens").size(), 4u);
  for (const std::string& song : Sound::Playlist("pens"))
    for (const char* variant : {"", "_muffled"}) EXPECT_TRUE(sound.Has(song + variant)) << song << variant;
}
