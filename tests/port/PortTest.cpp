/*
 * Checks the masking of banned words, the requests for video ads with their rewards, and the sound
 * of a skit. The phone tests put a fake host behind the ad library that notes one letter for each
 * request, and answers are sent by hand as messages, so a test decides when a reward arrives. The
 * skit test measures loudness from the recorded samples.
 */
#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "persistence/settings/GameSettings.h"
#include "port/AndroidAdLib.h"
#include "port/IllegalWordDetection.h"
#include "port/Skit.h"
#include "port/VideoRewards.h"
#include "presentation/audio/SFXOverlord.h"

TEST(BannedWords, TurnToStars) {
  // Case is ignored, and a space or a middle dot inside a word is masked with it: " a b" becomes "
  // ***". A full stop breaks the word, so "a.b" stays. Wide commas part the list as well, and a
  // list of bare commas bans nothing.
  const struct {
    const char *list, *typed, *shown;
  } cases[] = {{"ab", "xaby", "x**y"},       {"ab", " a b", " ***"},         {"Ab", "ABx", "**x"},
               {"ab，abc", "abc", "**c"},    {"a、ab", "ab ca", "** c*"},    {",,", "ab", "ab"},
               {"坏狗", "好坏·狗", "好***"}, {"ab", "\uffffab", "\uffff**"}, {"ab", "a.b", "a.b"}};
  for (const auto& each : cases) EXPECT_EQ(IllegalWordDetection(each.list).Masked(each.typed, '*'), each.shown);
}

/// A phone that never answers by itself.
struct Phone : testing::Test {
  struct Host : MobileHost {
    bool IsNetworkReachable() const override { return true; }
    void showVideoAd(const std::string&) override { calls += "R"; }
    void showLog() override { calls += "I"; }
    void showFullVideoAd(const std::string&) override { calls += "F"; }
  };
  Phone() {
    MobileHost::isPhone = true;
    calls.clear();
    world.Make(Template("services/AndroidCustomAPI"))->Get<AndroidAdLib>()->adLib = std::make_unique<Host>();
    VideoRewards::crossingEarned.Listen(VideoRewards::Instance, [this](bool&) { ++crossings; });
  }
  ~Phone() override {
    // These flags are static and would otherwise carry over into later tests.
    MobileHost::isPhone = false;
    Log::isOn = true;
  }
  void Wait(float seconds) {
    for (; seconds > 0; seconds -= 0.1f) world.Tick(0.1f);
  }
  // Static, so that the nested host can write to it without knowing its test; hence the clearing
  // in the constructor.
  static inline std::string calls;
  int crossings = 0;
  World world;
};

TEST_F(Phone, SpeaksChineseAndAsksForOneInterstitialASecond) {
  EXPECT_EQ(GameSettings::GetStoredGameLanguage(), Language::CHINESE_SIMP);
  // The requests come at about 0, 0.5 and 1.5 seconds. The second is too close to the first, which
  // leaves two. The fourth, below, comes when this is no longer a phone.
  for (const float seconds : {0.5f, 1.f, 2.f}) {
    AndroidAdLib::OnScreenOpened();
    Wait(seconds);
  }
  MobileHost::isPhone = false;
  AndroidAdLib::OnScreenOpened();
  EXPECT_EQ(calls, "II");
}

TEST_F(Phone, TheHomeBeginsWithOneKindOfVideoOrTheOther) {
  const Ref<Object> home = world.Make("Home");
  home->Add<Iad>();
  for (int arrivals = 0; arrivals < 20; ++arrivals) {
    home->Deactivate();
    home->Activate();
    // Long enough that the limit of one a second swallows no arrival, so twenty arrivals give
    // twenty letters.
    Wait(2);
  }
  EXPECT_THAT(calls, testing::AllOf(testing::SizeIs(20), testing::HasSubstr("I"), testing::HasSubstr("F")));
}

TEST_F(Phone, ALateRewardIsGrantedAtTheNextRequest) {
  VideoRewards::Instance->ShowVideo(VideoRewards::Reward::Crossing);
  world.Send("AndroidCustomAPI", "OnReward", "Other");
  Wait(62);
  // This comes over a minute after the request and grants nothing yet. The next request pays it
  // out at once, and still shows its own video.
  world.Send("AndroidCustomAPI", "OnReward", "GetItem");
  Wait(1);
  EXPECT_EQ(crossings, 0);
  VideoRewards::Instance->ShowVideo(VideoRewards::Reward::Crossing);
  EXPECT_EQ(crossings, 1);
  EXPECT_EQ(calls, "RR");
}

TEST(Skit, ItsDogsAreHeardWhileTheHomeIsSilent) {
  World world;
  world.Make("Camera")->Add<Camera>();
  Sound& sound = world.Get<Sound>();
  std::vector<float> heard;
  sound.recording = &heard;
  const auto LoudnessOfABark = [&](Vector3 place) {
    // 1.2 seconds let earlier sounds and fades settle before the recording is emptied; the next
    // 0.3 seconds are measured.
    for (int frame = 0; frame < 60; ++frame) world.Tick(0.02f);
    heard.clear();
    sound.PlayAt("dog_bark_1", place);
    for (int frame = 0; frame < 15; ++frame) world.Tick(0.02f);
    return std::ranges::max(heard);
  };
  // Locked before the skit begins, so that its end can be seen to leave the menu's lock in place.
  world.Get<SFXOverlord>().LockInWorldSFX(LockReason::PAUSE_MENU);
  Skit::Play(world, nullptr);
  EXPECT_GT(LoudnessOfABark({0, 801, -1500}), 0.05f);
  EXPECT_LT(LoudnessOfABark({}), 0.01f);
  world.FindComponent<Skit>()->object->RemoveNow();
  EXPECT_EQ(LoudnessOfABark({}), 0) << "the menu is still open";
}
