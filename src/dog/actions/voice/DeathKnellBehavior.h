#pragma once
#include "dog/actions/acts/LimpAct.h"

/// A dying dog's last act: it keels over and howls, and all the others take notice.
class DeathKnellBehavior : public LimpAct {
 public:
  void RequestDeathKnell();
  /// After a natural end the dog stays down, if dogs can die.
  void RequestStopDeathKnell(bool natural);
  /// For a dog that is to live after all.
  void GetUpAgain();

  void EachStep() override;

 private:
  void TellWitnesses() const;

  float witnessTime = 3;  // seconds
  FIELDS_AND(LimpAct, witnessTime)

  float currentTime = 0;
  bool isLying = false, startedNoise = false, hasRegisteredWitnesses = false;
};
