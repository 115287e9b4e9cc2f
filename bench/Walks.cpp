// How well random dogs get about. Usage: bench_Walks [walk|steer|ahead|behind|turn|room|legs|grown] [bodies]
#include <cstdio>

#include "DogReport.h"
#include "dog/body/developer/WalkTrials.h"

static void Walk(const char* title, int bodies, float turn) {
  const auto results =
      Collect<WalkResult>(bodies, [&](int i) { return TryWalking(TrialBuild(i), i, i % 2 ? turn : -turn, 10); });
  Report(
      title, bodies, [&](int i) { return results[i].IsGood(TrialBuild(i).scale); },
      [&](int i) { return results[i].distance / TrialBuild(i).scale; }, "m x scale");
}

static void Time(const char* title, int bodies, const std::function<float(int)>& run) {
  const auto times = Collect<float>(bodies, run);
  Report(
      title, bodies, [&](int i) { return times[i] >= 0; }, [&](int i) { return times[i]; }, "s");
}

/// Dogs with more or fewer legs than most, of all sizes.
static void Legs(const char* title, int bodies, const BodyBuild& build) {
  struct Walker {
    bool isGood;
    float way;
  };
  const auto results = Collect<Walker>(bodies, [&](int i) {
    BodyBuild own = build;
    own.scale = 0.5f + float(i) / float(bodies);
    const WalkResult result = TryWalking(own, i, 0, 10);
    return Walker{result.IsGood(own.scale), result.distance / own.scale};
  });
  std::vector<float> ways;
  for (const Walker& walker : results) ways.push_back(walker.way);
  std::printf("%-32s walk %3d of %d, median %.1f m x scale\n", title,
              int(std::ranges::count(results, true, &Walker::isGood)), bodies, double(Median(ways)));
}

static void Legs(int bodies) {
  for (int front = 1; front <= 4; ++front)
    for (int back = 1; back <= 4; back += 3) {
      BodyBuild build;
      build.front.pairs = front;
      build.back.pairs = back;
      Legs((std::to_string(front) + " front pairs, " + std::to_string(back) + " back pairs").c_str(), bodies, build);
    }
  BodyBuild build;
  build.front.hasLeft = false;
  Legs("front left leg missing", bodies, build);
  build = {};
  build.back.hasRight = false;
  Legs("back right leg missing", bodies, build);
}

/// Dogs as their genes make them.
static void Grown(int dogs) {
  const auto ways = Collect<float>(dogs, [](int i) {
    DogTrial trial(RandomGrownDog(i), i, float(i) * 137.5f);
    const WalkResult result = TryWalking(trial, 0, 10);
    return result.falls <= 1 ? result.distance / trial.scale : -1;
  });
  std::printf("grown dogs: %d of %d walk 5 m x scale, median %.1f\n",
              int(std::ranges::count_if(ways, [](float way) { return way >= 5; })), dogs, double(Median(ways)));
}

int main(int argc, char** argv) {
  const std::string what = argc > 1 ? argv[1] : "all";
  const int bodies = argc > 2 ? std::atoi(argv[2]) : 240;
  const auto Wants = [&](const char* name) { return what == "all" || what == name; };
  if (Wants("walk")) Walk("walk 10 s", bodies, 0);
  if (Wants("steer")) Walk("35 degrees off", bodies, 35);
  if (Wants("ahead")) Time("reach 5 m ahead", bodies, [](int i) { return TryReaching(TrialBuild(i), i, 0, 5, 30); });
  if (Wants("behind"))
    Time("reach 5 m behind", bodies, [](int i) { return TryReaching(TrialBuild(i), i, 180, 5, 30); });
  if (Wants("turn")) Time("turn in a corner", bodies, [](int i) { return TryTurningInCorner(TrialBuild(i), i, 15); });
  if (Wants("room")) Time("through a room", bodies, [](int i) { return TryFollowingCorners(TrialBuild(i), i, 60); });
  if (Wants("legs")) Legs(std::min(bodies, 48));
  if (Wants("grown")) Grown(bodies);
}
