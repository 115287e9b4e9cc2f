#pragma once
#include "dog/actions/objects/ReservableObject.h"

/// A nook in which a dog settles for a while before it lays its egg.
class ReservableStable : public ReservableObject {
 private:
  void StartWork(Object&) override { settledFor = 0; }
  float Work(Object& user) override;

  float layEggsTimer = 10;  // seconds
  float tutorialMod = 2;    // so much faster for the player's first egg
  FIELDS_AND(ReservableObject, layEggsTimer, tutorialMod)

  float settledFor = 0;
};
