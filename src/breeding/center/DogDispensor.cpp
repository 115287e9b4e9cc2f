/*
 * Puts the dispenser away, leaving smoke where it stood.
 */
#include "breeding/center/DogDispensor.h"

COMPONENT(DogDispensor)

void DogDispensor::HideDispensor() {
  object->Deactivate();
  Make(smokeParticles, object->Position());
}
