/*
 * Checks which song plays, and from which second, as the game moves between pens, menus and
 * pauses. The controller picks the songs, while the tests ask the sound engine what is really
 * heard, mostly as a name with a rounded second. Interruptions lie over the pens' song, which
 * keeps its place until they end. Later tests cover the volume near a radio, the return from
 * silence and the bending of pitch.
 */
#include "presentation/audio/MusicPlaylistController.h"

#include "AudioWorld.h"

struct MusicPlaylistControllerTest : AudioWorld {
  /// The track's name without its first word, and the second at which it is.
  std::string Music() const {
    const PlayingSound playing = sound.Music();
    // Cuts off "music_", so "music_placement" after three seconds reads "placement 3".
    return playing ? playing.Id().substr(6) + " " + std::to_string(std::lround(playing.Time())) : "nothing";
  }
  /// Plays the present song up to that second.
  void PlayUntil(float second) {
    // Starts half a second early and lets that time pass, so the song stands at the given second
    // on return.
    sound.PlayMusic(music.CurrentSong(), {.start = second - 0.5f});
    Wait(0.5f);
  }

  MusicPlaylistController& music = *world.Make("Music")->Add<MusicPlaylistController>();
};

TEST_F(MusicPlaylistControllerTest, ThePensPlayAllSongsInTurnAndNoneTwiceRunning) {
  std::vector<std::string> played;
  // Twelve songs are three rounds of the four in the list. Each round holds all four in some
  // order, and the check at the end of the loop also covers the step from one round to the next.
  for (int i = 0; i < 12; ++i) {
    EXPECT_EQ(sound.Music().Id(), music.CurrentSong());
    EXPECT_EQ(sound.Music().Time(), 0);
    Wait(0.9f);
    EXPECT_EQ(sound.Music().Time(), 0) << "a breath between two songs";
    Wait(0.2f);
    EXPECT_NEAR(sound.Music().Time(), 0.1f, 0.021f);
    played.push_back(music.CurrentSong());
    // Two more frames carry the song over its end, upon which the controller chooses the next one.
    PlayUntil(sound.Music().Length() - 0.01f);
    Wait(0.04f);
    EXPECT_NE(music.CurrentSong(), played.back());
  }
  for (size_t cycle = 0; cycle < played.size(); cycle += 4)
    EXPECT_THAT(std::vector(played.begin() + long(cycle), played.begin() + long(cycle) + 4),
                testing::UnorderedElementsAreArray(Sound::Playlist("pens")));
}

TEST_F(MusicPlaylistControllerTest, TheirSongsGoOnWhileSomethingInARoomPlaysOneOfThem) {
  const Ref<Object> radio = world.Make("Radio");
  // The radio plays the same clips, so a song's end cannot be told from whether its name is still
  // playing somewhere.
  for (const std::string& song : Sound::Playlist("pens")) sound.PlayWith(song, radio);
  for (int i = 0; i < 3; ++i) {
    PlayUntil(sound.Music().Length() - 0.01f);
    Wait(0.04f);
    EXPECT_EQ(sound.Music().Id(), music.CurrentSong());
  }
}

TEST_F(MusicPlaylistControllerTest, InterruptionsOverlapAndTheSongGoesOnWhereItWas) {
  PlayUntil(90);
  const std::string song = Music();
  music.OnEnterPlacementBuildingMode();
  Wait(3);
  EXPECT_EQ(Music(), "placement 3");
  music.OnEnterDogStorage();
  Wait(2);
  EXPECT_EQ(Music(), "dogManagement 2");
  // Placement lies beneath the dog storage by now, so leaving it does not disturb what plays.
  music.OnExitPlacementBuildingMode();
  Wait(1);
  EXPECT_EQ(Music(), "dogManagement 3");
  music.Pause();
  Wait(1);
  EXPECT_EQ(Music(), "nothing");
  // Leaving the storage while paused starts nothing; it shows once the pause ends, when the song
  // returns at second 90.
  music.OnExitDogStorage();
  EXPECT_EQ(Music(), "nothing");
  music.Unpause();
  EXPECT_EQ(Music(), song);
  // Neither call has anything to end here, so the song runs on from 90 to 91.
  music.Unpause(true);
  music.OnExitDogStorage();
  Wait(1);
  EXPECT_EQ(sound.Music().Time(), 91) << "nothing starts it over itself";
}

TEST_F(MusicPlaylistControllerTest, MuffledTwinsAndTitlesTakeOverInPlace) {
  PlayUntil(40);
  const std::string song = music.CurrentSong().substr(6);
  music.SetMuffled();
  Wait(1);
  EXPECT_EQ(Music(), song + "_muffled 41");
  music.OnEnterDogStorage();
  // Muffling changes during an interruption leave its music alone and take effect when the song
  // returns.
  music.SetNotMuffled();
  music.SetMuffled();
  EXPECT_EQ(Music(), "dogManagement 0");
  music.OnExitDogStorage();
  EXPECT_EQ(Music(), song + "_muffled 41");
  music.SetNotMuffled();
  EXPECT_EQ(Music(), song + " 41");

  music.SetGameLocation(GameLocation::MAIN_MENU);
  Wait(7);
  music.OnEnterFileSelect();
  EXPECT_EQ(Music(), "titlescreenB 7");
  Wait(2);
  music.OnReEnterMainMenu();
  EXPECT_EQ(Music(), "titlescreenA 9");
  // One title takes over at the second of the other, which needs both to be equally long.
  EXPECT_EQ(sound.Clips("music_titlescreenA")[0]->length, sound.Clips("music_titlescreenB")[0]->length);
  music.SetGameLocation(GameLocation::TRANSITION);
  Wait(1);
  EXPECT_EQ(Music(), "nothing");
  music.SetGameLocation(GameLocation(9));
  EXPECT_TRUE(Log::Has("No implementation for given location: 9"));
}

TEST_F(MusicPlaylistControllerTest, ItStepsBackForMusicInARoom) {
  const Ref<Object> radio = world.Make("Radio");
  const Ref<Component> player = radio->Add<Component>();
  std::string told;
  music.RegisterActiveMusicPlayer(player, [&](bool muted) { told += muted ? "muted. " : "plays. "; });
  const float full = sound.CategoryVolume("Music");
  const auto VolumeAt = [&](float distance) {
    radio->SetPosition({0, 0, distance});
    Wait(0.02f);
    // A share of the volume before any radio was near: nothing at 10, half at 35, all at 60.
    return sound.CategoryVolume("Music") / full;
  };
  EXPECT_FLOAT_EQ(VolumeAt(35), 0.5f);
  EXPECT_EQ(VolumeAt(10), 0);
  EXPECT_EQ(VolumeAt(60), 1);
  VolumeAt(10);
  // The lock silences the radio, so the music comes back in full although the radio is still near.
  // The callback hears of the lock and the unlock, not of distances.
  overlord.LockInWorldSFX(LockReason::GUT_GUI);
  EXPECT_EQ(VolumeAt(10), 1);
  overlord.UnlockInWorldSFX(LockReason::GUT_GUI);
  EXPECT_EQ(VolumeAt(10), 0);
  EXPECT_EQ(told, "muted. plays. ");
  radio->Remove();
  Wait(0.02f);
  EXPECT_EQ(sound.CategoryVolume("Music"), full);
}

TEST_F(MusicPlaylistControllerTest, SilencedMusicStartsAgain) {
  Wait(1.1f);
  // Turning up from 0.2 keeps the song; turning up from 0 chooses another, within the call itself.
  for (const auto& [from, to, restarts] : {std::tuple(0.2f, 0.5f, false), {0.f, 0.5f, true}}) {
    overlord.SetMusicVolume(from);
    const std::string song = music.CurrentSong();
    overlord.SetMusicVolume(to);
    EXPECT_EQ(music.CurrentSong() != song, restarts);
  }
}

TEST_F(MusicPlaylistControllerTest, PitchBendsAndWavers) {
  Wait(1.1f);
  const auto Pitch = [&] { return sound.Music().Pitch(); };
  music.RequestPitchBend(1, 0.5f, 0.25f);
  Wait(0.48f);
  EXPECT_NEAR(Pitch(), 0.7f, 0.015f);
  // Comes while the first bend still runs and is ignored. That one takes 0.5 + 0.25 seconds, so
  // the pitch is back at 1 after 0.76, which a bend of 18 seconds would not allow.
  music.RequestPitchBend(1, 9, 9);
  Wait(0.28f);
  EXPECT_FLOAT_EQ(Pitch(), 1);

  music.RequestPitchModulation(2);
  float lowest = 1, highest = 1;
  // 99 frames are 1.98 of the 2 seconds; the wait below passes the end.
  for (int frame = 0; frame < 99; ++frame) {
    Wait(0.02f);
    lowest = std::min(lowest, Pitch());
    highest = std::max(highest, Pitch());
  }
  EXPECT_GE(lowest, 0.7f);
  EXPECT_LE(highest, 1.3f);
  EXPECT_GT(highest - lowest, 0.02f);
  Wait(0.06f);
  EXPECT_FLOAT_EQ(Pitch(), 1);
}
