#pragma once
#include <functional>

#include "dog/mind/brain/DogAge.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class DogLooks;

/// Where a dog is made that is only to be portrayed.
inline constexpr Vector3 backstage{0, -900, 0};

/// A wish for one dog.
struct DogRequest {
  /// Gets the finished dog; none when the wish was refused or the dog could not be made.
  using DogRequestCallback = std::function<void(Ref<Object>)>;

  Vector3 pos;  // of the ground below its waist
  Quaternion rot;
  std::optional<SaveableDogGene> dogGene = {};  // without one, a new dog is made
  std::optional<SaveableDog> existingDog = {};  // comes back as it was stored: its id, genome, age and mind
  DogRequestCallback callback = {};
  bool useBaseGeneWithoutMutation = false;
  bool randomGenome = false;  // of a new dog; otherwise it is a mutant of the base dog
  DogAge customDogAge = DogAge::PUPPY;
  bool isGhost = false;
  std::function<void(DogLooks&)> overrideLooks = {};  // see DogLooks
  Template manualBlueprint = {};                      // a dog template that was changed by hand, in place of the usual
  bool IsManual() const { return bool(manualBlueprint); }

  // --- whose it is

  bool playerOwned = true;
  bool respectMaxDogs = true;
  bool useTemporaryID = false;  // ghosts, and dogs that are not the player's, always do
  bool isDisplayDog = false;    // nobody's; it neither thinks nor walks, and hangs exactly at `pos`
  bool posIsChest = false;      // `pos` is that of the front of its body, as records have it

  // --- a dog without a record

  std::optional<SaveableDogProfile> dogProfile = {};  // without one it gets a random name
  float customDogAgeProgress = 0;                     // seconds within its age
  std::optional<float> customEndOfLifeModifier = {}, customLifeExtension = {};
  std::optional<SaveableDogPersonality> customDogPersonality = {};
  bool traitsAllowed = true;                      // of a personality that is drawn by chance
  std::vector<std::string> customFloraPool = {};  // species that its gut starts with

  bool isWithdrawn = false;  // its dog was released while it waited
};
