#pragma once
#include "dog/actions/acts/Act.h"

/// Lets a dog fly for a while: its wings flap, and it does not buck. A dog without wings just waits.
class FlyBehavior : public Act {
 public:
  /// The callback is called when the time is up, not when the flight is stopped.
  void RequestFly(Callback callback = {});
  void RequestStopFlying();
  bool IsFlying() const { return IsRunning(); }

 private:
  Routine FlyRoutine();
  void Land();

  float flyTimeLow = 5, flyTimeHigh = 20;  // seconds
  FIELDS(flyTimeLow, flyTimeHigh)

  Running flyRoutine;
};
