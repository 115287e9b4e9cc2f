#pragma once
#include "dog/actions/voice/LoudAct.h"

/// The dog barks and barks, bobbing its chest, until it is stopped.
class BarkBehavior : public LoudAct {
 public:
  void RequestBark(bool rapid = false);
  void RequestStopBarking();

  void EachStep() override;
  void EachFrame() override;

 private:
  float barkTimerMin = 0, barkTimerMax = 1, barkTimerMaxRapid = 0.2f;  // seconds between barks
  Curve bodyCurveZ{{{0, 0}, {0.25f, -500}, {0.5f, 0}}, true};
  FIELDS_AND(LoudAct, barkTimerMin, barkTimerMax, barkTimerMaxRapid, bodyCurveZ)

  bool rapidBarks = false;
  float barkTimerCurrent = 0, currentBodyTime = 0;
};
