#pragma once
#include "dog/actions/acts/Act.h"
#include "dog/mind/brain/PersonalityTypes.h"

class Eatable;

/// The dog eats what it holds in its mouth: it stands firm, nods, and bites about once a second.
class EatBehavior : public Act {
 public:
  /// Complete however it ends. The dog loses its behaviour when the food is eaten up or has left its mouth.
  void RequestEat(Ref<Object> food, Callback callback = {});
  void RequestStopEating(bool naturalEnd);

  void EachStep() override;
  void Removed() override;

 private:
  void StopEating();
  void TakeBite();

  Curve eatCurveZ{{{0, 0}, {0.25f, -500}, {0.5f, 0}}, true};
  float biteTimeOffset = 0.25f;     // a bite is taken whenever the curve's time and this make a whole number
  float timingUpdateJiggle = 0.5f;  // share by which each step of that time may be longer or shorter
  float foodAverseTimingMod = 0.66f, foodObsessedTimingMod = 2;
  float gruntChance = 0.025f;  // of a greedy dog, in each step
  FIELDS(eatCurveZ, biteTimeOffset, timingUpdateJiggle, foodAverseTimingMod, foodObsessedTimingMod, gruntChance)

  Ref<Eatable> foodEatable;
  FoodPersonalityType foodPersonality = FoodPersonalityType::STANDARD;
  float curveTime = 0, previousCurveTime = 0;
};
