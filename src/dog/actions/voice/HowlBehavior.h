#pragma once
#include "dog/actions/voice/LoudAct.h"

/// The dog lifts its head and howls once.
class HowlBehavior : public LoudAct {
 public:
  /// Complete when the howl has been heard out.
  void RequestHowl(Callback callback = {});
  /// The sound is not cut.
  void RequestStop() { End(); }

  void EachFrame() override;

 private:
  float behaviorTimer = 0;
};
