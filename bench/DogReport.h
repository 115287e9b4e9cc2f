#pragma once
#include <cstdio>

#include "dog/body/developer/DogTrials.h"

inline float Median(std::vector<float> values) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return values[values.size() / 2];
}

/// Prints how many bodies of each size class did it, and the median of a figure over those.
inline void Report(const char* title, int bodies, const std::function<bool(int)>& isDone,
                   const std::function<float(int)>& figure = {}, const char* unit = "") {
  std::printf("%-22s", title);
  int done = 0;
  for (int size = 0; size < 4; ++size) {
    int good = 0, all = 0;
    std::vector<float> figures;
    for (int i = 0; i < bodies; ++i) {
      if (SizeClass(TrialBuild(i).scale) != size) continue;
      ++all;
      if (!isDone(i)) continue;
      ++good;
      if (figure) figures.push_back(figure(i));
    }
    done += good;
    std::printf("  %3d of %-3d", good, all);
    if (figure) std::printf("(%.3g %s)", double(Median(figures)), unit);
  }
  std::printf("  all: %d of %d\n", done, bodies);
}
