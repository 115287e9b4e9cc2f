#pragma once
#include "dog/actions/acts/Act.h"

class Limb;

/// An act for which the dog goes limp and keels over to its right.
class LimpAct : public Act {
 protected:
  /// The legs go slack; the dog neither steps nor bucks.
  void GoLimp();
  /// Takes away exactly what GoLimp did to the legs.
  void EndLimp();

  /// One physics step of the push that tips the dog and keeps it on its side. False once the time for tipping is over,
  /// whose last step completes the act.
  bool KnockOver();
  /// One physics step of the slow curling and stretching of a dog that lies.
  void Rock();

  float knockoverTorque = 125;        // N m on either half, at scale 1
  float knockoverTorqueTime = 0.75f;  // seconds
  float knockoverTilt = 85;           // degrees; there the push has faded
  Curve bodyCurveY{{{0, 0}, {5, 150}, {10, 0}, {14, 0}}, true};
  FIELDS(knockoverTorque, knockoverTorqueTime, knockoverTilt, bodyCurveY)

 private:
  void LeanOnSide() const;

  std::vector<std::pair<Ref<Limb>, int>> strengthModKeys;
  float currentKnockoverTime = 0, currentBodyTime = 0;
};
