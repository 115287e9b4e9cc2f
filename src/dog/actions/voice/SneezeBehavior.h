#pragma once
#include "dog/actions/acts/Act.h"

/// One head winds up, ever faster, and snaps forward.
class SneezeBehavior : public Act {
 public:
  /// Complete, and over, a second after the sneeze.
  void RequestSneeze(Callback callback = {});
  void RequestSneezeStop();

 private:
  Routine SneezeRoutine();

  float windupMin = 0.1f, windupMax = 1;  // seconds
  float openEyesPercentage = 0.5f;        // of the wind-up
  Vector3 sneezeImpulse{-100, 0, 0};      // N s on a head of scale 1, along its own axes
  FIELDS(windupMin, windupMax, openEyesPercentage, sneezeImpulse)

  Running currentSneezeRoutine;
};
