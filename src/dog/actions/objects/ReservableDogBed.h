#pragma once
#include "dog/actions/objects/ReservableObject.h"

/// A bed, which keeps its dog until that has all its energy back.
class ReservableDogBed : public ReservableObject {
 private:
  void StartWork(Object& user) override;
  float Work(Object& user) override;

  float timerDelta = 0;  // the energy that was missing when the dog lay down
};
