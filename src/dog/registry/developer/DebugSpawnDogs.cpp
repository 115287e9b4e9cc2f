#include "dog/registry/roster/DogRegistration.h"

namespace {

/// Fills a scene with dogs, one after the other, and goes.
class DebugSpawnDogs : public Component {
 public:
  int dogNum = 10;
  float timeDelay = 0.1f, initialOffset = 0;  // seconds between two dogs, and before the first
  FIELDS(dogNum, timeDelay, initialOffset)

  void Begin() override { Run(SpawnDogs()); }

 private:
  Routine SpawnDogs() {
    const auto dogs = Global<DogRegistration>();
    dogs->ReserveDogs(dogNum);
    co_await Seconds(initialOffset);
    for (int i = 0; i < dogNum; ++i) {
      co_await Seconds(timeDelay);
      dogs->RequestReservedDog({.pos = object->Position(), .rot = object->Rotation()});
    }
    object->Remove();
  }
};

}  // namespace

COMPONENT(DebugSpawnDogs)
