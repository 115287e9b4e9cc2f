#pragma once
#include "dog/actions/acts/Act.h"

/// A dog that lies with all feet in the air waves them about; one that has a foot on the ground bucks instead.
class GroundGoofBehavior : public Act {
 public:
  /// Complete at once.
  void RequestGoof(Callback callback = {});
  void RequestGoofEnd();

  void EachFrame() override;
  void EachStep() override;

 private:
  void Goof();

  float randomGoofCheckTimer = 0.75f, randomGoofChance = 0.5f;  // seconds between chances of another goof
  float fullGoofChance = 0.5f;                                  // that the hind legs join in
  float goofMultiplierIncrement = 0.25f, maxGoofMultiplier = 2;
  float bodyTorqueMultiplier = 5;
  Curve legCurveZ{{{0, 0}, {0.5f, 200}, {0.75f, -300}, {1, 0}}};
  FIELDS(randomGoofCheckTimer, randomGoofChance, fullGoofChance, goofMultiplierIncrement, maxGoofMultiplier,
         bodyTorqueMultiplier, legCurveZ)

  float currentTimer = 0, currentGoofTimer = 0, currentGoofMultiplier = 1;
  bool fullGoof = false;
};
