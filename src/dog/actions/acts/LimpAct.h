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

  /// One physics step of the push that tips the dog. False, without a push, once its time is over. The last step
  /// completes the act.
  bool KnockOver();
  /// One physics step of the slow curling and stretching of a dog that lies.
  void Rock();

  float knockoverTorque = 125;        // N m on either half, at scale 1
  float knockoverTorqueTime = 0.75f;  // seconds
  float knockoverTilt = 58;           // degrees; from there on it falls by itself, and a push would roll it on
  Curve bodyCurveY{{{0, 0}, {5, 150}, {10, 0}, {14, 0}}, true};
  FIELDS(knockoverTorque, knockoverTorqueTime, knockoverTilt, bodyCurveY)

  /// Degrees between the chest's up and the world's.
  float Tilt() const;

 private:
  std::vector<std::pair<Ref<Limb>, int>> strengthModKeys;
  float currentKnockoverTime = 0, currentBodyTime = 0;
  bool hasTipped = false;
};
