#pragma once
#include "dog/actions/acts/PoseAct.h"

/// The dog folds its hind legs and sits. Some sits are bouncy, and in some the front paws fidget.
class SitBehavior : public PoseAct {
 public:
  /// Complete at once. A dog that lies sits up first; one that then tips over loses its behaviour.
  void RequestSit(Callback callback = {});
  void RequestStandUp();
  bool IsSitting() const { return IsRunning(); }

  void EachStep() override;
  void EachFrame() override;

 private:
  void HoldBalance(bool on);
  void Fidget();

  Vector3 sitRestoreMod{1, 1, 0};
  Vector3 targetBodyBackRot{0, 0, -50}, targetBodyFrontRot{0, 0, -40}, targetBackLegRot{0, 0, -90};
  float bounceChance = 0.2f, bounceForce = 100;
  float kickChance = 0.5f, kickChancePerFrame = 0.0015f, kickTorque = -350;
  float kickingTimerLow = 0.1f, kickingTimerHigh = 0.3f;  // seconds
  FIELDS_AND(PoseAct, sitRestoreMod, targetBodyBackRot, targetBodyFrontRot, targetBackLegRot, bounceChance, bounceForce,
             kickChance, kickChancePerFrame, kickTorque, kickingTimerLow, kickingTimerHigh)

  struct Paw {
    Ref<Object> leg;
    float kickTime = 0;  // left
  };
  float sittingTime = 0;
  bool isBouncy = false;
  std::vector<Paw> fidgetingPaws;
};
