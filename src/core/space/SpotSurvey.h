#pragma once
#include <array>
#include <bitset>

#include "engine/base/Geometry.h"

class Collider;

/// Knows where a box can stand in a crowd: at which steps of a grid around its first place something is in the way.
///
/// Neighbouring places overlap, so most of them are settled together: all at once are free when nothing stands in the
/// space that they cover, and all are taken when something stands in the space that they share.
class SpotSurvey {
 public:
  static constexpr int farthest = 19;  // steps, each way
  using Step = std::array<int, 3>;     // to the right, up and forwards

  explicit SpotSurvey(const Box& start);

  Box PlaceAt(Step step) const;
  /// The space of all places up to so many steps away. From now on the survey is about those.
  Box Region(int reach);
  int Reach() const { return reach; }

  void Take(const Collider& obstacle, int reach);
  bool IsTaken(Step step) const { return taken[Index(step)]; }

 private:
  struct Shape;
  void Take(const Shape& obstacle, Step low, Step high);
  static size_t Index(Step step);

  static constexpr int width = 2 * farthest + 1;
  Box start;
  Vector3 size;  // of a step
  int reach = -1;
  std::bitset<size_t(width) * width * width> taken;
};
