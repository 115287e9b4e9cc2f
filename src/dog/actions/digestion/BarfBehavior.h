#pragma once
#include "dog/actions/digestion/HeavingAct.h"

/// All of it comes back up, and much of the gut's flora with it.
class BarfBehavior : public HeavingAct {
 public:
  /// Complete when the heaving begins, half a second before the puddle.
  void RequestBarf(Callback callback = {});
  void RequestStopBarfing() { Stop(); }

 private:
  Routine BarfRoutine();

  std::string dogBarfSound = "dog_barf";
  FIELDS_AND(HeavingAct, dogBarfSound)
};
