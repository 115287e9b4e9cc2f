#pragma once
#include <algorithm>

/// One need of a dog, from 0 to 1, where 1 is the content end.
///
/// A locked need ignores time but follows what happens to the dog. A frozen one ignores what happens, but not time.
class NeedBase {
 public:
  bool locked = false, frozen = false;

  float GetValue() const { return currentValue; }
  /// Taken as it is; the next change brings it into range.
  void SetValue(float value) {
    if (!frozen) currentValue = value;
  }
  void UpdateValue(float amount) { SetValue(GetUpdatedValue(amount)); }
  /// What the passing of time does to it.
  void Decay(float amount) {
    if (!locked) currentValue = GetUpdatedValue(amount);
  }

  /// How much the need presses: the square of what is missing.
  float GetNeedScore() const { return Pressure(currentValue); }
  float GetPotentialNeedScore(float amount) const { return Pressure(GetUpdatedValue(amount)); }

 private:
  float GetUpdatedValue(float amount) const { return std::clamp(currentValue + amount, 0.f, 1.f); }
  static float Pressure(float value) { return (1 - value) * (1 - value); }

  float currentValue = 1;
};
