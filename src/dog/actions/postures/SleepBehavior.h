#pragma once
#include "dog/actions/acts/LimpAct.h"

/// The dog falls asleep where it stands. It rocks, kicks in its dreams and snores once it has come to rest.
class SleepBehavior : public LimpAct {
 public:
  /// Complete when it has been tipped over.
  void RequestSleep(Callback callback = {});
  void RequestWakeUp();
  bool IsSleeping() const { return IsRunning(); }

  /// A sleep that only its own request ends.
  void RequestCyclicSleep();
  void RequestCyclicWakeUp();
  bool IsCyclicSleeping() const { return isCyclicSleeping; }

  void EachStep() override;
  void EachFrame() override;

 private:
  void FallAsleep();
  void WakeUp();
  bool IsAtRest() const;
  void Kick();

  Curve legCurveZ{{{0, 0}, {0.5f, 50}, {0.75f, -25}, {1, 0}, {1.75f, 0}}};
  int legKickChance = 1;  // a kick starts in one step more than that of 1500
  float specificLegKickChance = 0.25f, randomKickJitter = 10;
  float sleepStartVelocity = 0.5f;     // metres a second; slower counts as at rest
  float secondsBeforeSleepCancel = 6;  // then it counts as at rest anyway
  float sleepNoiseChance = 0.002f;     // in each frame
  FIELDS_AND(LimpAct, legCurveZ, legKickChance, specificLegKickChance, randomKickJitter, sleepStartVelocity,
             secondsBeforeSleepCancel, sleepNoiseChance)

  bool isCyclicSleeping = false, isSettled = false;
  double sleepStart = 0;
  std::optional<float> kickTime;
  std::vector<Ref<Object>> kickingLegs;
  int sleepParticlesKey = 0;
};
