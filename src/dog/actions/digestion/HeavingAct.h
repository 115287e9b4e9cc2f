#pragma once
#include "dog/actions/acts/Act.h"

/// An act in which food comes back up: the dog winces, then heaves until it is stopped.
class HeavingAct : public Act {
 public:
  void EachStep() override;

 protected:
  /// Runs the routine of the kind of act, which begins with `co_await WinceRoutine()`.
  void Start(Routine routine) { currentRoutine = Run(std::move(routine)); }
  /// At its end the dog has dropped what it held, stands firm and heaves.
  Routine WinceRoutine();
  /// What the behaviour promised is paid, and the gut loses that share of what it usually would.
  void BringUp(Vector3 place, bool smallPuddle, float purgeModifier);
  /// Whatever has not come up yet stays down.
  void Stop();

  Curve bodyCurveZ{{{0, 0}, {0.25f, 500}, {0.5f, 500}, {1, 0}}, true};
  FIELDS(bodyCurveZ)

  int fullMouthIndex = 0;  // the head that held something

 private:
  Running currentRoutine;
  std::optional<float> currentBodyTime;  // while it heaves
};
