#pragma once
#include <algorithm>
#include <ctime>
#include <vector>

/// Of this thread alone, and without the time in which others had the processor.
inline double BusyMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

double Milliseconds(const auto& work) {
  const double start = BusyMilliseconds();
  work();
  return BusyMilliseconds() - start;
}

double MedianMilliseconds(const auto& work) {
  std::vector<double> times;
  for (int i = 0; i < 300; ++i) times.push_back(Milliseconds(work));
  std::ranges::sort(times);
  return times[times.size() / 2];
}
