#pragma once
#include "SmallHome.h"
#include "dog/mind/brain/DoggyBrain.h"

/// A home of two rooms, into which real dogs come.
struct HomeForDogs : SmallHome {
  HomeForDogs() {
    AddRoom(1, {{0, 10, 0}, {20, 10, 10}});
    AddRoom(2, {{60, 10, 0}, {20, 10, 10}});
  }

  void WaitForDogs() {
    for (int frames = 0; frames < 1000 && dogs->HasOutstandingDogRequests(); ++frames) Frame();
    ASSERT_FALSE(dogs->HasOutstandingDogRequests());
  }
  void Wait(float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) Frame();
  }
  /// None when it is refused.
  Ref<Object> Invite(DogRequest request = {.pos = {0, 1, 0}}) {
    Ref<Object> made;
    request.callback = [&](Ref<Object> dog) { made = dog; };
    dogs->RequestNewDog(request);
    WaitForDogs();
    return made;
  }
};
