// A small part of what bench_Dogs measures, so that a change of physics or of the template that spoils the dogs shows.
#include <gmock/gmock.h>

#include "dog/body/developer/DogTrials.h"

using testing::Each, testing::Truly;

static constexpr int bodies = 16;

TEST(DogTrialsTest, DogsOfAllSizesStandStill) {
  for (const StandResult& result :
       Collect<StandResult>(bodies, [](int i) { return TryStanding(TrialBuild(i), i, 6); })) {
    EXPECT_TRUE(result.stood);
    EXPECT_LT(result.jitter, 0.01f);
  }
}

TEST(DogTrialsTest, PuppiesOnLongLegsDoNotTremble) {
  BodyBuild build{.scale = 0.32f, .length = 0.3f};
  build.front.top = build.front.bottom = build.back.top = build.back.bottom = 0.4f;
  EXPECT_LT(TryStanding(build, 1, 6).jitter, 0.06f);
}

TEST(DogTrialsTest, TheyGetUp) {
  for (const Fall fall : {Fall::OnSide, Fall::OnBack, Fall::Thrown}) {
    const auto times = Collect<float>(bodies, [&](int i) { return TryGettingUp(TrialBuild(i), i, fall, 20); });
    EXPECT_GE(std::ranges::count_if(times, [](float time) { return time >= 0; }), bodies - 2);
  }
}

TEST(DogTrialsTest, SoDoDogsGrownFromAnyGenome) {
  const auto times = Collect<float>(bodies, [](int i) { return TryGettingUp(RandomGrownDog(i), i, Fall::OnSide, 20); });
  EXPECT_GE(std::ranges::count_if(times, [](float time) { return time >= 0; }), bodies - 2);
}

TEST(DogTrialsTest, TheyThrowThingsOffLiftAPawAndSit) {
  const auto times = Collect<float>(bodies, [](int i) { return TryThrowingOff(TrialBuild(i), i, 15); });
  EXPECT_GE(std::ranges::count_if(times, [](float time) { return time >= 0; }), bodies - 2);
  const auto paws = Collect<PawResult>(bodies, [](int i) { return TryGivingPaw(TrialBuild(i), i); });
  EXPECT_GE(std::ranges::count_if(paws, &PawResult::IsGood), bodies - 2);
  const auto sits = Collect<SitResult>(bodies, [](int i) { return TrySitting(TrialBuild(i), i); });
  EXPECT_GE(std::ranges::count_if(sits, &SitResult::IsGood), bodies - 3);
}

TEST(DogTrialsTest, LimpTheySinkDownOrCanBeRolledOverAndGetUpAgain) {
  const auto sunk = Collect<LimpResult>(bodies, [](int i) { return TryGoingLimp(TrialBuild(i), i, false); });
  EXPECT_GE(std::ranges::count_if(sunk, [](LimpResult dog) { return dog.height < 0.5f && dog.stands; }), bodies - 2);
  const auto rolled = Collect<LimpResult>(bodies, [](int i) { return TryGoingLimp(TrialBuild(i), i, true); });
  EXPECT_GE(std::ranges::count_if(rolled, [](LimpResult dog) { return dog.wasOnBack && dog.stands; }), bodies - 3);
}

TEST(DogTrialsTest, AStandingDogFallsAsleep) {
  DogTrial trial({});
  trial.isKeptAwake = false;
  trial.TickFor(4);
  EXPECT_THAT(trial.Bodies(), Each(Truly([](const Ref<Body>& body) { return body->IsAsleep(); })));
}

TEST(DogTrialsTest, TheSameSeedGivesTheSameBits) {
  const auto Tumble = [] {
    DogTrial trial(TrialBuild(6), 3);
    trial.Hurl({4, 6, 1}, {5, 1, 3});
    trial.TickFor(6);
    std::vector<Vector3> places;
    for (const Ref<Body>& body : trial.Bodies()) places.push_back(body->Position());
    return places;
  };
  EXPECT_EQ(Tumble(), Tumble());
}
