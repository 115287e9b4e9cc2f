#pragma once
#include "dog/mind/fixations/FixationBase.h"

// Stand-in: no dog thinks of building a den yet.
class FixationBuildDen : public FixationBase {
 public:
  explicit FixationBuildDen(DogAI& ai) : FixationBase(ai, FixationType::BUILD_DEN, 60, 120) {}
  static void ScoreAndAddFixations(DogAI& /*ai*/, FixationOffers& /*offers*/) {}

 private:
  bool FindNewBehavior() override { return false; }
};

// Stand-in: nor of digging it deeper.
class FixationExpandDen : public FixationBase {
 public:
  explicit FixationExpandDen(DogAI& ai) : FixationBase(ai, FixationType::EXPAND_DEN, 10, 120) {}
  static void ScoreAndAddFixations(DogAI& /*ai*/, FixationOffers& /*offers*/) {}

 private:
  bool FindNewBehavior() override { return false; }
};
