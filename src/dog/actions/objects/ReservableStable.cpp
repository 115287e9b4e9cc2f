#include "dog/actions/objects/ReservableStable.h"

COMPONENT(ReservableStable)

float ReservableStable::Work(Object&) {
  settledFor += FrameSeconds() * (inTutorialMode ? tutorialMod : 1);
  return settledFor / layEggsTimer;
}
