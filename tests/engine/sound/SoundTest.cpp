/*
 * Renders sound into a buffer instead of speakers and compares it with the samples of the clips.
 * Hear ticks the world and collects stereo output, Compare finds how loud a clip's samples are in
 * it, and Energy measures one ear. Times given to Compare count from the last Hear, places in the
 * clip from its beginning, so a test adds up what was heard before. The last test opens a dummy
 * audio device and lets it run beside the game.
 */
#include "engine/sound/Sound.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"

// Puts the test data before the other roots for as long as it lives. As a base of the fixture it
// is built before the world and the sound, and goes after them.
struct TestSounds {
  TestSounds() { Resources::roots.insert(Resources::roots.begin(), "tests/data"); }
  ~TestSounds() { Resources::roots.erase(Resources::roots.begin()); }
};

/// Hears what the player would hear.
struct SoundTest : testing::Test, TestSounds {
  static constexpr int rate = 48'000;      // samples a second
  static constexpr int ahead = 48;         // samples that OpenAL's limiter looks ahead, and so is late
  static constexpr float middle = 0.596f;  // of a sound from everywhere arrives in each ear

  SoundTest() {
    Log::isPrinted = false;
    sound.recording = &heard;
    // At 1, the category adds no factor of its own to the gains measured.
    sound.SetCategoryVolume("Test", 1);
  }
  ~SoundTest() override { Log::isPrinted = true; }

  /// Forgets what was heard, and hears some more.
  void Hear(float seconds) {
    heard.clear();
    // Rounding matters, since a product such as 0.3 * 50 need not be a whole number in floating
    // point. Half a second makes 25 ticks.
    for (int frame = 0; frame < std::lround(seconds * 50); ++frame) world.Tick(0.02f);
  }

  /// How loud some 10 ms at that time since Hear are, compared with the clip's samples from `place` on. The rest is
  /// everything that does not come from the clip, so it tells whether these are the very samples.
  struct Comparison {
    double gain, rest;
  };
  // Fits the heard samples y to the clip's samples x over 480 frames. The gain is the sum of xy
  // divided by the sum of xx, and the rest is the share of energy that this fit leaves over. For y
  // = x / 2 they are 0.5 and 0. The clip must not be silent in that stretch. A pace of 2 takes
  // every second frame of the clip, as a pitch of 2 does.
  Comparison Compare(const Clip& clip, float time, size_t place, int pace = 1, int ear = 0) {
    std::vector<int16_t> samples = clip.samples;
    const size_t channels = size_t(clip.channels);
    // A long clip is read from its file, one second from the place on, so the place becomes 0
    // within what was read.
    if (clip.IsLong()) {
      samples.resize(48'000 * channels);
      ClipReader reader(clip.file);
      reader.GoTo(place);
      reader.Read(samples.data(), 48'000, clip.channels);
      place = 0;
    }
    double both = 0, own = 0, all = 0;
    for (size_t i = 0; i < rate / 100; ++i) {
      // Takes the first channel of the clip and goes round at its end, as a loop does.
      const double x = samples[(place + i * size_t(pace)) % (samples.size() / channels) * channels] / 32768.;
      // The output holds left and right in turn, and the limiter delays it by 48 frames.
      const double y = heard[(size_t(std::lround(time * rate)) + i + ahead) * 2 + size_t(ear)];
      both += x * y;
      own += x * x;
      all += y * y;
    }
    // The tiny addend keeps silence from dividing zero by zero.
    return {both / own, (all - both * both / own) / (all + 1e-12)};
  }
  double Energy(int ear = 0) {
    double sum = 0;
    for (size_t i = size_t(ear); i < heard.size(); i += 2) sum += heard[i] * heard[i];
    return sum;
  }

  World world;
  Sound& sound = world.Get<Sound>();
  std::vector<float> heard;
};

TEST_F(SoundTest, FadesAreFactorsOfTheirOwn) {
  const PlayingSound hum = sound.Play("hum");
  const Clip& clip = *sound.Clips("hum")[0];
  Hear(0.5f);
  EXPECT_NEAR(Compare(clip, 0.4f, size_t(0.4f * rate)).gain, middle, 0.001);

  // Half a second was heard before, so the clip is that much further on.
  const auto GainAt = [&](float time) { return Compare(clip, time, size_t((0.5f + time) * rate)).gain / middle; };
  sound.FadeCategory("Test", "screen", 0, 1);
  sound.FadeCategory("Test", "duck", 0.5f, 0.2f);
  sound.SetCategoryVolume("Test", 0.8f);
  Hear(1.5f);
  // The 10 ms compared are centred 5 ms after their start, so 0.095 stands for 0.1 s. There the
  // screen fade is at 0.9, and the duck is halfway from 1 to 0.5, at 0.75. With the category's 0.8
  // that makes 0.54.
  for (const auto& [time, gain] : {std::pair(0.095f, 0.9 * 0.75), {0.395f, 0.6 * 0.5}, {0.895f, 0.1 * 0.5}})
    EXPECT_NEAR(GainAt(time), gain * 0.8, 0.005) << time;
  EXPECT_EQ(GainAt(1.2f), 0);
  EXPECT_TRUE(hum) << "silence is not the end";

  sound.FadeCategory("Test", "screen", 1, 0.5f);
  Hear(1);
  // Before this stretch, 0.5 s and 1.5 s were heard, so 0.8 s into it the clip is at 2.8 s. The
  // screen fade is back at 1, while the duck still halves.
  EXPECT_NEAR(Compare(clip, 0.8f, size_t(2.8f * rate)).gain / middle, 0.5 * 0.8, 0.01);
  EXPECT_NEAR(hum.HeardVolume(), 0.4f, 0.001f);
  // The fades of the category leave the sound's own fade alone.
  EXPECT_EQ(hum.Fade(), 1);
}

TEST_F(SoundTest, ATwinTakesOverOnTheSample) {
  sound.SetCategoryVolume("Music", 1);
  const PlayingSound song = sound.PlayMusic("music_room_calm", {.start = 5});
  const Clip& plain = *sound.Clips("music_room_calm")[0];
  const Clip& muffled = *sound.Clips("music_room_calm_muffled")[0];
  Hear(1);
  // The music began at 5 s, so half a second later its samples from 5.5 s must be heard.
  EXPECT_LT(Compare(plain, 0.5f, size_t(5.5f * rate)).rest, 1e-6);
  EXPECT_NEAR(song.Time(), 6, 0.001f);

  const PlayingSound twin = sound.SwapMusic("music_room_calm_muffled");
  EXPECT_FALSE(song);
  EXPECT_EQ(sound.Music(), twin);
  Hear(1);
  // The muffled clip goes on at 6 s, where the plain one was left, and not at its own start.
  const Comparison after = Compare(muffled, 0.5f, size_t(6.5f * rate));
  EXPECT_LT(after.rest, 1e-6);
  EXPECT_NEAR(after.gain, 1, 1e-3);
  sound.SwapMusic("music_room_calm");
  Hear(0.5f);
  EXPECT_LT(Compare(plain, 0.4f, size_t(7.4f * rate)).rest, 1e-6);

  // Round the end it goes on at the start, without a gap.
  const Clip& title = *sound.Clips("music_titlescreenA")[0];
  sound.PlayMusic("music_titlescreenA", {.start = 68});
  Hear(1);
  // 68 s and 0.75 s make 68.75 s, written as 275 / 4 to stay in whole samples. The loop end has
  // been passed by then, so one loop length comes off.
  EXPECT_LT(Compare(title, 0.75f, 275 * rate / 4 - (title.loopTo - title.loopFrom)).rest, 1e-6);
  EXPECT_NEAR(sound.Music().Time(), 69 - float(title.loopTo - title.loopFrom) / rate, 0.001f);
}

TEST_F(SoundTest, PitchDelayAndStartAreExact) {
  const Clip& clip = *sound.Clips("howl")[0];
  const PlayingSound late = sound.Play("howl", {.volume = 2, .pitch = 2, .delay = 0.0105f, .start = 0.5f});
  EXPECT_TRUE(late);
  Hear(0.2f);
  // The delay is 504 samples, far less than a tick of 960. The last frame before it must still be
  // silent, so the start is not rounded to a tick.
  EXPECT_EQ(heard[size_t((0.0105f * rate + ahead - 1) * 2)], 0);
  // 0.1 s after the start, at double pitch, the clip has moved from 0.5 s to 0.7 s.
  const Comparison howl = Compare(clip, 0.1105f, size_t(0.7f * rate), 2);
  EXPECT_LT(howl.rest, 1e-6);
  // A howl has a volume of 0.5 by itself, which the requested 2 brings to 1.
  EXPECT_NEAR(howl.gain, middle, 0.001);
  EXPECT_NEAR(late.Time(), 0.5f + (0.2f - 0.0105f) * 2, 0.001f);

  // What a mouth follows: the same samples, before they are heard.
  std::vector<float> samples(1024);
  late.ReadSamples(samples);
  heard.clear();
  // Makes the single channel look like recorded output, with both ears alike and the limiter's
  // delay in front, so that Compare can read it.
  for (const float sample : samples) heard.insert(heard.end(), {sample, sample});
  heard.insert(heard.begin(), ahead * 2, 0);
  EXPECT_LT(Compare(clip, 0, size_t(std::lround(late.Time() * rate))).rest, 1e-6);
  // What is left of the clip passes at double speed; two more ticks let the end be noticed.
  Hear((clip.Seconds() - late.Time()) / 2 + 0.04f);
  EXPECT_FALSE(late);
}

TEST_F(SoundTest, TooManyOfAKindRunInSilence) {
  std::vector<PlayingSound> howls;
  Hear(0.02f);
  for (int i = 0; i < 4; ++i) howls.push_back(sound.Play("howl"));
  Hear(0.5f);
  // Two of the four are heard, at 0.5 each, and add up exactly because they started together. The
  // silent ones still count as playing, and their time runs on.
  EXPECT_NEAR(Compare(*sound.Clips("howl")[0], 0.4f, size_t(0.4f * rate)).gain, 2 * 0.5 * middle, 0.001);
  EXPECT_EQ(sound.Playing().size(), 4u);
  EXPECT_NEAR(howls[3].Time(), 0.5f, 0.001f);
  // It starts at 0.5 s to be level with the others, so all of them end together below.
  EXPECT_GT(sound.Play("howl", {.volume = 2, .start = 0.5f}).HeardVolume(), 0) << "softer ones do not take its place";
  Hear(howls[0].Length() - 0.5f + 0.04f);
  EXPECT_TRUE(sound.Playing().empty());
}

TEST_F(SoundTest, ALoopBeginsWithoutATick) {
  sound.Play("pipe_entrance_loop");
  Hear(0.02f);
  // This is the left ear's first frame after the limiter's delay; a loop that set in with a jump
  // would show here.
  EXPECT_LT(std::abs(heard[ahead * 2]), 0.001f);
}

TEST_F(SoundTest, StopPauseAndResume) {
  const PlayingSound hum = sound.Play("hum");
  Hear(0.2f);
  hum.Pause(0.1f);
  // It counts as paused at once, though it still fades for 0.1 s. That is why its time stops near
  // 0.3 s and not at 0.2 s.
  EXPECT_TRUE(hum && hum.IsPaused() && sound.Playing().empty() && sound.IsPlaying("hum"));
  Hear(0.5f);
  EXPECT_NEAR(hum.Time(), 0.3f, 0.01f);
  hum.Resume();
  Hear(0.1f);
  EXPECT_NEAR(hum.Time(), 0.4f, 0.01f);

  // One that was told to stop has ended for the game, while it still fades.
  sound.Stop("hum", 0.3f);
  EXPECT_FALSE(hum || sound.IsPlaying("hum"));
  EXPECT_EQ(hum.Time(), 0);
  Hear(0.2f);
  EXPECT_GT(Energy(), 0);
  // The fade ends at 0.3 s, in the middle of this stretch, so the next one can be wholly silent.
  Hear(0.2f);
  Hear(0.2f);
  EXPECT_EQ(Energy(), 0);
  // Before they have begun, both leave no trace.
  sound.Play("howl").Stop();
  sound.Play("howl", {.delay = 0.1f}).Stop();
  const PlayingSound late = sound.Play("howl", {.delay = 0.1f});
  late.Pause();
  Hear(0.2f);
  EXPECT_EQ(Energy(), 0);
  late.Resume();
  Hear(0.2f);
  // The delay stood still during the pause. Of the 0.2 s since, 0.1 s went to it and 0.1 s to the
  // clip.
  EXPECT_NEAR(late.Time(), 0.1f, 0.001f);
}

TEST_F(SoundTest, PlacesAreHeard) {
  const Ref<Object> ears = world.Make("Ears"), dog = world.Make("Dog");
  sound.ears = ears;
  dog->SetPosition({8, 0, 0});
  const PlayingSound hum = sound.PlayWith("hum", dog);
  Hear(0.5f);
  EXPECT_GT(Energy(1), 4 * Energy(0)) << "x runs to the right";
  ears->SetRotation(Quaternion::FromAngles({0, 90, 0}));  // towards it
  // The turn happens within this stretch, so the balance is measured in the next one.
  Hear(0.5f);
  Hear(0.5f);
  EXPECT_NEAR(Energy(1) / Energy(0), 1, 0.01);
  const double near = Compare(*sound.Clips("hum")[0], 0.4f, size_t(1.4f * rate)).gain;
  dog->SetPosition({20, 0, 0});  // twice as far as it is heard in full
  Hear(0.5f);
  // The dog at 8 was within the distance of full loudness, 10, so at 20 the gain is half of what
  // it was.
  EXPECT_NEAR(Compare(*sound.Clips("hum")[0], 0.4f, size_t(1.9f * rate)).gain, near / 2, 0.01);
  EXPECT_EQ(hum.Parent(), dog);
  dog->Remove();  // and its endless hum with it
  Hear(0.04f);
  EXPECT_FALSE(hum);
}

TEST_F(SoundTest, TheMixNeverClips) {
  // Fifteen loud requests at full category volume push the mix towards its limit.
  sound.SetCategoryVolume("SFX_Dogs", 1);
  for (const char* id : {"dog_bark_1", "dog_bark_2", "dog_bark_3", "dog_howl_1", "dog_howl_2"})
    for (int i = 0; i < 3; ++i) sound.Play(id, {.volume = 2});
  Hear(0.5f);
  for (const float sample : heard) ASSERT_LE(std::abs(sample), 1.0001f);
}

TEST_F(SoundTest, AJingleLowersTheMusic) {
  sound.PlayMusic("music_titlescreenA");
  // Dividing by the category's volume leaves the factor that the jingle causes.
  const auto Volume = [&] { return sound.Music().HeardVolume() / sound.CategoryVolume("Music"); };
  const PlayingSound jingle = sound.Play("jingle");
  Hear(0.3f);
  EXPECT_FLOAT_EQ(Volume(), 0.25f);
  // By then the jingle has been over for a second, and the music must be fully back.
  Hear(jingle.Length() + 0.7f);
  EXPECT_FLOAT_EQ(Volume(), 1);
}

TEST_F(SoundTest, FiltersChangeWhatIsHeard) {
  // Plays one howl with a change made before its first tick, so the filter covers it from the
  // first sample.
  const auto Play = [&](const std::function<void(PlayingSound)>& change) {
    const PlayingSound howl = sound.Play("howl");
    change(howl);
    Hear(howl.Length() + 0.2f);
    const double energy = Energy();
    Hear(0.5f);
    return std::pair(energy, Energy());  // while it plays, and what remains in the air
  };
  const auto plain = Play([](PlayingSound) {});
  // Cutting the low part must cost more than 30 percent of the energy.
  EXPECT_LT(Play([](PlayingSound howl) { howl.SetHighPass(800); }).first, 0.7 * plain.first);
  EXPECT_GT(Play([](PlayingSound howl) {
              howl.SetReverb(true);
              howl.SetChorus(true);
            }).second,
            1e-4);
  // Without effects nothing may linger, which makes the tail above the work of reverb and chorus.
  EXPECT_LT(plain.second, 1e-9);
}

TEST_F(SoundTest, ClipsAndFaults) {
  EXPECT_EQ(sound.Clips("thud_hard").size(), 3u);
  std::string last;
  for (int i = 0; i < 20; ++i) {  // never the same twice running
    const std::string clip = sound.Play("thud_hard").Clip();
    // The exchange hands out the previous clip while storing this one for the next round.
    EXPECT_NE(clip, std::exchange(last, clip));
  }
  EXPECT_FALSE(sound.Play("dog_meow"));
  EXPECT_TRUE(Log::Has("There is no sound \"dog_meow\"."));
  EXPECT_FALSE(sound.Play("broken"));
  EXPECT_TRUE(Log::Has("sounds/Test/broken.ogg: this is no Ogg Vorbis sound."));
}

TEST_F(SoundTest, SpeakersAskFromAThreadOfTheirOwn) {
  // This must be set before the speakers are opened, since SDL picks its audio driver then. The
  // dummy driver needs no sound card.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  sound.OpenSpeakers();
  const PlayingSound song = sound.PlayMusic("music_room_calm");
  for (int i = 0; i < 30; ++i) sound.Play("thud_hard", {.delay = 0.01f * float(i)});
  // Real time has to pass here, because the device asks for samples at its own pace. The limit of
  // 10,000 rounds ends the test if the thuds never finish.
  for (int frame = 0; frame < 10'000 && sound.IsPlaying("thud_hard"); ++frame) {
    world.Tick(0.001f);
    // Changes a playing sound in every round while the audio thread may be reading it.
    song.SetPitch(1 + 0.0001f * float(frame));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_FALSE(sound.IsPlaying("thud_hard"));
  // The last thud starts after 0.29 s, so the song must have moved on at least about as far.
  EXPECT_GT(song.Time(), 0.3f);
}
