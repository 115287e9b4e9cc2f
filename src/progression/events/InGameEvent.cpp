/*
 * Starts the egg event: picks one adult at random from the player's dogs in the world and gives it
 * a random egg override. Without a DogRegistration or an adult, no dog is chosen.
 */
#include "progression/events/InGameEvent.h"

#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "progression/events/EventController.h"

void TooManyEggsEvent::RunEvent(EventController& controller) {
  const auto dogs = Global<DogRegistration>();
  if (!dogs) return;
  std::vector<Ref<Object>> adults = dogs->GetAllInWorldOwnedDogs();
  std::erase_if(adults, [&](const Ref<Object>& dog) {
    const auto record = dogs->GetSaveableDogFromDog(dog);
    // A dog whose record or brain is missing has no known age and is left out.
    return !record || !record->brain || record->brain->dogAge != DogAge::ADULT;
  });
  if (adults.empty()) return;
  Random& random = controller.object->world.random;
  chosenDog = adults[size_t(random.Whole(0, int(adults.size())))];
  chosenDog->Get<DogEggLayingController>()->SetEggOverride(random.Whole(eggOverrideValueLow, eggOverrideValueHigh));
}
