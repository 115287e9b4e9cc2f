#include "dog/actions/objects/ReservableDogBed.h"

#include "dog/mind/brain/DoggyBrain.h"

COMPONENT(ReservableDogBed)

/// Less than a frame's wear counts as nothing, or a dog would never quite be rested.
static float MissingEnergy(const Object& dog) {
  const float missing = 1 - dog.Get<DoggyBrain>()->GetCurrentEnergy();
  return missing < 0.001f ? 0 : missing;
}

void ReservableDogBed::StartWork(Object& user) {
  timerDelta = MissingEnergy(user);
}

float ReservableDogBed::Work(Object& user) {
  return timerDelta > 0 ? 1 - MissingEnergy(user) / timerDelta : 1;
}
