#include "dog/actions/objects/InteractibleFoodDispensor.h"

#include "gut_garden/feeders/FoodDispensor.h"
#include "presentation/motion/InchwormBounce.h"

COMPONENT(InteractibleFoodDispensor)

void InteractibleFoodDispensor::OnDispenseButtonPressed() {
  if (bounceRef) bounceRef->RequestBounce();
  if (const Ref<FoodDispensor> dispensor = object->Get<FoodDispensor>()) dispensor->OnDispenseButtonPressed();
}
