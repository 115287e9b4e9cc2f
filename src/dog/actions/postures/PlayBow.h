#pragma once
#include "dog/actions/acts/PoseAct.h"

/// The invitation to play: chest down, rump up, for a moment.
class PlayBow : public PoseAct {
 public:
  /// It ends by itself, and is complete then.
  void RequestPlayBow(Callback callback = {});
  void RequestStop();

 private:
  Routine BowRoutine();
  void StretchFrontLegs() const;
  void Rise();

  Vector3 bowRestoreMod;
  Vector3 targetBodyBackRot{0, 0, 88}, targetBodyFrontRot{0, 0, 88}, targetLegRot{0, 0, -70};
  float bowAngle = 22;        // degrees; there the push on the trunk ends, or a puppy would stand on its head
  float bowTime = 0.85f;      // seconds
  float stretchTorque = 500;  // N m on each front leg, at scale 1
  FIELDS_AND(PoseAct, bowRestoreMod, targetBodyBackRot, targetBodyFrontRot, targetLegRot, bowAngle, bowTime,
             stretchTorque)

  Running bowRoutine;
};
