#pragma once
#include "engine/base/Fields.h"

class DoggyBrain;

/// A mood, as a range for each of a dog's needs: from 0, in want, to 1, satisfied.
struct TailStateStruct {
  float minAnger = 0, maxAnger = 1, minEnergy = 0, maxEnergy = 1, minHunger = 0, maxHunger = 1;
  float minStress = 0, maxStress = 1, minBoredom = 0, maxBoredom = 1;
  bool requireAll = true;  // otherwise one need in its range is enough
  FIELDS(minAnger, maxAnger, minEnergy, maxEnergy, minHunger, maxHunger, minStress, maxStress, minBoredom, maxBoredom,
         requireAll)

  /// The same range for every need.
  static TailStateStruct ForAll(float min, float max, bool requireAll) {
    return {min, max, min, max, min, max, min, max, min, max, requireAll};
  }

  /// Whether the dog is in that mood.
  bool StateValid(const DoggyBrain& brain) const;

  /// How much so, from 0 to 1, by the needs that are not left out.
  float GetPercentValid(const DoggyBrain& brain, bool ignoreStress = false, bool ignoreHunger = false,
                        bool ignoreEnergy = false, bool ignoreAnger = false, bool ignoreBoredom = false) const;
};
