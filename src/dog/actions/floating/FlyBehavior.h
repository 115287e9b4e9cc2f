#pragma once
#include "dog/actions/acts/Act.h"

/// Lets a dog fly for a while: its wings flap, and it does not buck. A dog without wings just waits. It also tells the
/// wings how long their strokes last, whenever they flap or flutter.
class FlyBehavior : public Act {
 public:
  /// The callback is called when the time is up, not when the flight is stopped.
  void RequestFly(Callback callback = {});
  void RequestStopFlying();
  bool IsFlying() const { return IsRunning(); }

  /// Draws how long the next up stroke lasts, and the rest before it.
  void GenerateNextFlapUpTime(bool flutter);
  float GetFlapUpTime() const { return flapUpTime; }
  float GetFlapWaitTime() const { return flapWait; }

 private:
  Routine FlyRoutine();
  void Land();

  // seconds, and chances
  float flyTimeLow = 5, flyTimeHigh = 20;
  float flapUpTimeStandard = 0.2f, flapUpTimeFast = 0.1f, flapUpTimeSlow = 0.45f, flutterUpTimeFast = 0.075f;
  float flapUpTimeVariance = 0.025f;
  float flapStandardChance = 0.65f, flapFastChance = 0.8f, flutterStandardChance = 0.35f, flutterFastChance = 0.8f;
  float flapUpTime = 0.25f, flapWait = 0;
  FIELDS(flyTimeLow, flyTimeHigh, flapUpTimeStandard, flapUpTimeFast, flapUpTimeSlow, flutterUpTimeFast,
         flapUpTimeVariance, flapStandardChance, flapFastChance, flutterStandardChance, flutterFastChance)

  Running flyRoutine;
};
