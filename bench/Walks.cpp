// How well random dogs get about. Usage: bench_Walks [walk|steer|ahead|behind|turn|room] [bodies]
#include <cstdio>

#include "dog/body/developer/WalkTrials.h"

static float Median(std::vector<float> values) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return values[values.size() / 2];
}

/// Prints how many bodies of each size class did it, and the median of a figure over all of them.
static void Report(const char* title, int bodies, const std::function<bool(int)>& isDone,
                   const std::function<float(int)>& figure, const char* unit) {
  std::printf("%-22s", title);
  int all = 0;
  for (int size = 0; size < 4; ++size) {
    int good = 0, count = 0;
    std::vector<float> figures;
    for (int i = 0; i < bodies; ++i) {
      if (SizeClass(TrialBuild(i).scale) != size) continue;
      ++count;
      good += isDone(i);
      if (isDone(i)) figures.push_back(figure(i));
    }
    all += good;
    std::printf("  %3d of %-3d(%4.1f %s)", good, count, double(Median(figures)), unit);
  }
  std::printf("  all: %d of %d\n", all, bodies);
}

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
}
