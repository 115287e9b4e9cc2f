#pragma once
#include "dog/actions/acts/PoseAct.h"

/// The invitation to play: chest down, rump up, for a moment.
class PlayBow : public PoseAct {
 public:
  /// It ends by itself, and is complete then.
  void RequestPlayBow(Callback callback = {});

 private:
  Routine BowRoutine();

  Vector3 bowRestoreMod;
  Vector3 targetBodyBackRot{0, 0, 45}, targetBodyFrontRot{0, 0, 320}, targetBodyFrontRot2{0, 0, 25};
  Vector3 targetLegRot{0, 0, 180}, targetLegRot2, targetBackLegRot{0, 0, 320};
  float bodyRotTime2 = 0.5f;
  FIELDS_AND(PoseAct, bowRestoreMod, targetBodyBackRot, targetBodyFrontRot, targetBodyFrontRot2, targetLegRot,
             targetLegRot2, targetBackLegRot, bodyRotTime2)
};
