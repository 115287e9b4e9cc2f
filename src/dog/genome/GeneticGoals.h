#pragma once
#include <vector>

#include "progression/goals/GoalCondition.h"

/// What a finished body came to, for the goals that reward unusual dogs.
struct GeneticMeasures {
  /// A gain on the template, and how far the genome may lower and raise it.
  struct Gain {
    float value = 0, min = 0, max = 0;
    bool IsLow() const { return value <= -0.85f * min; }
    bool IsHigh() const { return value >= 0.85f * max; }
  };
  Gain scale, height, length, width, headSize, legLength;
  int legs = 4, heads = 1, tails = 1;
};

/// The goals that such a dog reaches.
std::vector<GoalCondition> GetGeneticGoals(const GeneticMeasures& dog);
