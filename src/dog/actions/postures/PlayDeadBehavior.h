#pragma once
#include "dog/actions/acts/LimpAct.h"

/// The dog drops with a dead face, and is itself the most surprised when it lives again.
class PlayDeadBehavior : public LimpAct {
 public:
  void RequestPlayDead();
  void RequestStopPlayingDead();

  void EachStep() override;
};
