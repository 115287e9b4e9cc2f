/*
 * Compares a dog's five needs with a range for each. StateValid counts the needs that fit, and
 * GetPercentValid averages how far they lie along their ranges, but only once StateValid holds.
 */
#include "dog/body/appendages/TailStateStruct.h"

#include "dog/mind/brain/DoggyBrain.h"

bool TailStateStruct::StateValid(const DoggyBrain& brain) const {
  const auto Fits = [&](Need need, float min, float max) {
    const float value = brain.GetPercentageValueForNeed(need);
    return value >= min && value <= max;
  };
  const int fitting = Fits(Need::Anger, minAnger, maxAnger) + Fits(Need::Energy, minEnergy, maxEnergy) +
                      Fits(Need::Hunger, minHunger, maxHunger) + Fits(Need::Stress, minStress, maxStress) +
                      Fits(Need::Boredom, minBoredom, maxBoredom);
  // With ForAll(0, 0.1, false), a single need at 0.05 is enough, whatever the other four are.
  return fitting >= (requireAll ? 5 : 1);
}

float TailStateStruct::GetPercentValid(const DoggyBrain& brain, bool ignoreStress, bool ignoreHunger, bool ignoreEnergy,
                                       bool ignoreAnger, bool ignoreBoredom) const {
  // Needs that are ignored below still count here: they are left out of the mean, not of the test.
  if (!StateValid(brain)) return 0;
  float sum = 0;
  int count = 0;
  const auto Add = [&](bool ignore, Need need, float min, float max) {
    if (ignore) return;
    const float below = max > min ? (max - brain.GetPercentageValueForNeed(need)) / (max - min) : 0;
    // A range of a single value counts as full, which also avoids a division by zero.
    sum += max == min ? 1 : need == Need::Energy ? 1 - below : below;
    ++count;
  };
  Add(ignoreStress, Need::Stress, minStress, maxStress);
  Add(ignoreHunger, Need::Hunger, minHunger, maxHunger);
  Add(ignoreEnergy, Need::Energy, minEnergy, maxEnergy);
  Add(ignoreAnger, Need::Anger, minAnger, maxAnger);
  Add(ignoreBoredom, Need::Boredom, minBoredom, maxBoredom);
  return count > 0 ? sum / float(count) : 0;
}
