#pragma once
#include "SmallHome.h"
#include "core/space/NavmeshHelper.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "persistence/settings/GameSettings.h"

/// One plain adult dog in a bare room, whose floor is not for digging.
struct Minds : SmallHome {
  Minds() {
    GameSettings::dogDeathEnabled = true;
    GameSettings::customAverageAdultDogLifespan = false;
    room = AddRoom(1, {{0, 5, 0}, {15, 5, 10}})->Get<RoomBase>();
    room->UpdateNumberOfDensToBuild(0);
    Global<NavmeshHelper>()->RebuildImmediate();
    dog = Adopt({0, 0, 0});
    ai = dog->Get<DogAI>();
    brain = dog->Get<DoggyBrain>();
  }

  Ref<Object> Adopt(Vector3 place, SaveableDogPersonality personality = {}) {
    Ref<Object> made;
    dogs->RequestNewDog({.pos = place,
                         .callback = [&](Ref<Object> newDog) { made = newDog; },
                         .useBaseGeneWithoutMutation = true,
                         .customDogAge = DogAge::ADULT,
                         .customDogPersonality = personality});
    Until([&] { return bool(made); }, 5);
    made->FindBelow("DigHole_Anytime")->Get<DogBehaviorBase>()->advertise = false;
    return made;
  }
  void Wait(float seconds) {
    Until([] { return false; }, seconds);
  }
  bool Until(const std::function<bool()>& isDone, float seconds) {
    for (const double end = world.clock.now + seconds; world.clock.now < end && !isDone();) world.Tick(0.02f);
    return isDone();
  }

  Ref<DogBehaviorBase> Behavior(const std::string& name) const { return dog->FindBelow(name)->Get<DogBehaviorBase>(); }
  std::string Doing() const { return ai->GetCurrentBehavior() ? ai->GetCurrentBehavior()->Name() : ""; }
  bool Force(const std::string& name, Ref<Object> target = nullptr) {
    ai->ForceInterruptBehavior();
    return ai->TryRunBehavior(Behavior(name), target, true, true);
  }
  /// In the draw among all that the dog could do.
  float WeightOf(const std::string& name, Ref<Object> target = nullptr) {
    ai->ForceInterruptBehavior();
    const auto [combos, weights] = ai->FindCandidates({.forceInterrupt = true});
    for (size_t i = 0; i < combos.size(); ++i)
      if (combos[i].behavior->Name() == name && combos[i].target == target) return weights[i];
    return 0;
  }
  static std::string Errors() {
    std::string all;
    for (const Log::Line& line : Log::lines)
      if (line.level == Log::Level::Error) all += line.text + "\n";
    return all;
  }

  static constexpr const char *kibble = "Items/Food/Kibble", *bone = "Items/Toys/Bone";
  Ref<RoomBase> room;
  Ref<Object> dog;
  Ref<DogAI> ai;
  Ref<DoggyBrain> brain;
};
