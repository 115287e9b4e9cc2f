#pragma once
#include "dog/actions/acts/Act.h"

/// An act with something in the mouth: the dog takes hold, braces its feet, waits a moment and then swings. However it
/// ends, or is refused, it is complete then.
class HeldObjectAct : public Act {
 public:
  void EachStep() override;

 protected:
  /// False when the act runs already.
  bool TakeHold(Ref<Object> target, const Callback& callback, const char* refusal);
  /// One physics step, after the wait. It moves `currentBodyTime` on.
  virtual void Swing() = 0;
  /// Undoes what the kind of act did to the body.
  virtual void Relax() = 0;
  void Stop();
  void Brace() const;
  /// A dog that is treated so drops what it was doing, once.
  void UpsetVictim();

  float customBreakFloat = 1000;  // N and N m that tear a foot from the floor
  float initialHoldTime = 0.5f;   // seconds
  float minLeverageRatio = 0.5f;  // of the swing, for a dog with feet in the air
  FIELDS(customBreakFloat, initialHoldTime, minLeverageRatio)

  float currentBodyTime = 0;

 private:
  Ref<Object> targetRef;
  float waitTimerCurrent = 0;
  bool hasInterruptedDog = false;
};
