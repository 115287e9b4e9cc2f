/*
 * Passes a press, which a dog's bite also causes, to the feeder below, with a bounce if one is
 * set.
 */
#include "dog/actions/objects/InteractibleFoodDispensor.h"

#include "gut_garden/feeders/AutoFeeder.h"
#include "presentation/motion/InchwormBounce.h"

COMPONENT(InteractibleFoodDispensor)

void InteractibleFoodDispensor::OnDispenseButtonPressed() {
  if (bounceRef) bounceRef->RequestBounce();
  if (const Ref<AutoFeeder> feeder = object->GetBelow<AutoFeeder>()) feeder->DispenseFood();
}
