#pragma once
#include <cstdio>

#include "dog/body/developer/DogTrials.h"

inline float Median(std::vector<float> values) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return values[values.size() / 2];
}

/// How one dog did in a trial.
struct Outcome {
  bool isDone;
  float figure;
};
/// Of a trial that tells its seconds, or -1.
inline Outcome Timed(float seconds) {
  return {seconds >= 0, seconds};
}

/// A bench's command line: [which trial] [how many dogs] [grown|bred] [first seed, a multiple of 4]
struct DogBench {
  DogBench(int argc, char** argv)
      : what(argc > 1 ? argv[1] : "all"),
        dogs(argc > 2 ? std::atoi(argv[2]) : 240),
        isGrown(argc > 3),
        isBred(isGrown && std::string(argv[3]) == "bred"),
        first(argc > 4 ? std::atoi(argv[4]) : 0) {
    if (isBred) std::printf("First puppies, first adults, and both after eight crossings\n");
    else if (isGrown) std::printf("Dogs grown from random genomes\n");
    else std::printf("Bodies of scale 0.3 to 0.5, to 0.83, to 1.17, to 1.5\n");
  }

  bool Wants(const char* name) const { return what == "all" || what == name; }

  TrialDog DogOf(int number) const {
    if (!isGrown) return TrialBuild(number);
    return isBred ? BredDog(number) : RandomGrownDog(number);
  }

  /// Prints how many dogs did it, plain bodies by size class, and the median of their figures.
  void Report(const char* title, const char* unit, const std::function<Outcome(const TrialDog&, int)>& run) const {
    const auto outcomes = Collect<Outcome>(dogs, [&](int i) { return run(DogOf(first + i), first + i); });
    std::printf("%-18s", title);
    const int classes = isGrown && !isBred ? 1 : sizeClasses;
    for (int size = 0; size < classes; ++size) {
      std::vector<float> figures;
      for (int i = size; i < dogs; i += classes)
        if (outcomes[i].isDone) figures.push_back(outcomes[i].figure);
      std::printf("  %3zu (%.3g %s)", figures.size(), double(Median(figures)), unit);
    }
    std::printf("  all: %d of %d\n", int(std::ranges::count(outcomes, true, &Outcome::isDone)), dogs);
  }

  /// The same for dogs with more or fewer legs than most, of all sizes.
  static void ReportLegs(const char* title, const char* unit, const std::function<Outcome(const TrialDog&, int)>& run) {
    static constexpr int each = 48;
    std::vector<std::pair<std::string, BodyBuild>> kinds = {
        {"front left leg missing", {.front = {.hasLeft = false}}},
        {"back right leg missing", {.back = {.hasRight = false}}},
        {"both of these", {.front = {.hasLeft = false}, .back = {.hasRight = false}}},
        {"no back legs", {.back = {.hasLeft = false, .hasRight = false}}}};
    for (int front = 1; front <= 4; ++front)
      for (int back = 1; back <= 4; ++back)
        kinds.push_back({std::to_string(front) + " and " + std::to_string(back) + " pairs",
                         {.front = {.pairs = front}, .back = {.pairs = back}}});
    for (const auto& [name, kind] : kinds) {
      const auto outcomes = Collect<Outcome>(each, [&, build = kind](int i) mutable {
        build.scale = 0.5f + float(i) / each;
        return run(build, i);
      });
      std::vector<float> figures;
      for (const Outcome& outcome : outcomes) figures.push_back(outcome.figure);
      std::printf("%-18s%-24s%2d of %d (%.3g %s)\n", title, name.c_str(),
                  int(std::ranges::count(outcomes, true, &Outcome::isDone)), each, double(Median(figures)), unit);
    }
  }

  const std::string what;
  const int dogs;
  const bool isGrown, isBred;
  const int first;
};
