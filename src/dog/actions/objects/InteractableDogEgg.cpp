/*
 * Gives each bite its own chance to break the egg, 0.25 by default.
 */
#include "dog/actions/objects/InteractableDogEgg.h"

#include "breeding/eggs/DogEgg.h"

COMPONENT(InteractableDogEgg)

void InteractableDogEgg::OnObjectBittenByDog(Vector3, Ref<Object>) {
  if (object->world.random.Chance(breakChance)) object->Get<DogEgg>()->Break();
}
