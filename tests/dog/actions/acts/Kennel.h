#pragma once
#include "SmallHome.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"

/// A room with real dogs of the base genome, which have no will of their own.
struct Kennel : SmallHome {
  Kennel() { AddRoom(1, {{0, 10, 0}, {30, 10, 30}}); }

  Ref<Object> Grow(Vector3 place = {}, float heading = 0) {
    Ref<Object> grown;
    dogs->RequestNewDog({.pos = place,
                         .rot = Quaternion::About({0, 1, 0}, heading),
                         .callback = [&](Ref<Object> dog) { grown = dog; },
                         .useBaseGeneWithoutMutation = true,
                         .customDogAge = DogAge::ADULT,
                         .traitsAllowed = false});
    for (int frame = 0; frame < 1000 && !grown; ++frame) Frame();
    grown->Get<DogAI>()->SetEnabled(false);
    Wait(0.5f);
    return grown;
  }
  Ref<Object> LayBefore(Ref<Object> dog, const char* item) {
    const Vector3 mouth = dog->Get<MouthController>()->MouthPosition(0);
    const Ref<Object> thing = Spawn(item, {mouth.x - 0.6f, 0.1f, mouth.z});
    Wait(0.3f);
    return thing;
  }
  void Wait(float seconds) {
    for (float time = 0; time < seconds; time += 0.02f) world.Tick(0.02f);
  }
  static uint64_t ID(Ref<Object> dog) { return dog->Get<ObjectID>()->GetUID(); }
  static std::string Errors() {
    std::string all;
    for (const Log::Line& line : Log::lines)
      if (line.level == Log::Level::Error) all += line.text + "\n";
    return all;
  }

  int calls = 0;
  const Callback count = [this] { ++calls; };
};

static constexpr const char *bone = "Items/Toys/Bone", *kibble = "Items/Food/Kibble";
