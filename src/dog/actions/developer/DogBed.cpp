#include "dog/actions/developer/DogBed.h"

#include "core/objects/ObjectID.h"
#include "dog/actions/postures/SleepBehavior.h"

COMPONENT(DogBed)

void DogBed::AddDog(Ref<Object> dog) {
  if (!CanAddDog())
    return Log::Error("Attempting to add a dog to a dog bed but the bed is already at maximum capacity.");
  dog->Get<SleepBehavior>()->RequestSleep();
  containedDogs.push_back(dog->Get<ObjectID>()->GetUID());
}

void DogBed::RemoveDog(Ref<Object> dog) {
  const uint64_t id = dog->Get<ObjectID>()->GetUID();
  if (std::erase(containedDogs, id)) return dog->Get<SleepBehavior>()->RequestWakeUp();
  Log::Error("Attempting to remove dog " + std::to_string(id) + " from a dog bed but it doesn't appear to be inside.");
}
