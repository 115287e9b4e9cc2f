#pragma once
#include "dog/actions/acts/Act.h"

/// An act that disturbs the dogs that were near when it began: sleepers wake, sooner or later.
class LoudAct : public Act {
 protected:
  /// The mouth drops what it holds.
  void RaiseVoice();
  /// One frame of it.
  void MakeNoise();

  float wakeupChance = 0.01f;  // for each of them, in each frame
  FIELDS(wakeupChance)

 private:
  std::vector<Ref<Object>> nearbyDogs;
};
