#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Input.h"

/// Shows a new dog in place of the last one at each press of R. They are nobody's, so a full home does not stop them.
class LookRandomizer : public Component {
 public:
  void EachFrame() override {
    if (waitingForRequest || !(rapidFire || object->world.Get<Input>().WasCommanded(Key::R))) return;
    waitingForRequest = true;
    const auto Arrived = [self = Ref(this)](Ref<Object> dog) {
      if (self) self->DogCreationCallback(dog);
      else if (dog) dog->Remove();
    };
    Global<DogRegistration>()->RequestNewDog({.pos = object->Position(),
                                              .rot = object->Rotation(),
                                              .callback = Arrived,
                                              .randomGenome = true,
                                              .customDogAge = DogAge::ADULT,
                                              .isDisplayDog = true});
  }

 private:
  void DogCreationCallback(Ref<Object> dog) {
    waitingForRequest = false;
    if (!dog) return;
    if (lastDog) lastDog->Remove();
    lastDog = dog;
  }

  bool rapidFire = false;  // one after the other, without the key
  FIELDS(rapidFire)

  Ref<Object> lastDog;
  bool waitingForRequest = false;
};

COMPONENT(LookRandomizer)
