#pragma once
#include <functional>

#include "dog/mind/brain/DogAge.h"
#include "engine/scene/Scene.h"
#include "persistence/records/DogRecords.h"

class DogLooks;

/// A wish for one dog.
struct DogRequest {
  using DogRequestCallback = std::function<void(Ref<Object>)>;

  Vector3 pos;
  Quaternion rot;
  std::optional<SaveableDogGene> dogGene = {};  // without one, a new dog is made
  std::optional<SaveableDog> existingDog = {};  // comes back as it was stored: its id, genome, age and mind
  DogRequestCallback callback = {};             // gets the finished dog
  bool useBaseGeneWithoutMutation = false;
  bool randomGenome = false;  // of a new dog; otherwise it is a mutant of the base dog
  DogAge customDogAge = DogAge::ADULT;
  bool isGhost = false;
  std::function<void(DogLooks&)> overrideLooks = {};  // see DogLooks
};
