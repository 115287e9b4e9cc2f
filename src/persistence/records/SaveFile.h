#pragma once
#include "gut_garden/flora/GutFloraMutationEffect.h"
#include "persistence/records/WorldRecords.h"
#include "persistence/scenes/GameMode.h"
#include "progression/goals/GoalCondition.h"
#include "progression/goals/GoalStatus.h"
#include "progression/tutorial/TutorialState.h"

struct SaveableDogs {
  std::vector<SaveableDog> dogs;
  FIELDS(dogs)
};

struct SaveableGoals {
  SerializableDictionary<GoalCondition, int> goalConditions;       // how often each has happened
  SerializableDictionary<std::string, GoalStatus> goalStatusDict;  // by goal id
  FIELDS(goalConditions, goalStatusDict)
};

/// The game clock.
struct SaveableDateTime {
  float seconds = 0;
  int minutes = 0, hours = 0, days = 0, months = 0, years = 0;
  FIELDS(seconds, minutes, hours, days, months, years)

  /// How long a slot was played, in the player's language. A day has 24 hours, a month 30 days, a year 12 months.
  std::string GetFormattedTime() const;
};

struct SaveableInventoryItem {
  std::string itemPath;  // in the catalogue
  int numHeld = 0;       // not counted for an item that is only marked as new
  FIELDS(itemPath, numHeld)
};

struct SaveableInventory {
  std::vector<SaveableDogEgg> heldEggs;
  std::vector<SaveableDogCore> heldDogCores;
  std::vector<SaveableInventoryItem> newItems;  // that the player has not looked at
  std::vector<SaveableInventoryItem> heldItems;
  SerializableDictionary<std::string, bool> foodUnlockStatus;  // by catalogue path
  FIELDS(heldEggs, heldDogCores, newItems, heldItems, foodUnlockStatus)
};

struct SaveableResearchStatus {
  std::vector<std::string> completedResearchIDs;
  FIELDS(completedResearchIDs)
};

/// What the player has found out about one species of gut flora, and which news of it were looked at.
struct SaveableFloraUnlock {
  std::string key;  // the species' resource path
  bool floraDiscovered = false;
  std::vector<std::string> foodListDiscoveries;
  std::vector<GutFloraMutationEffect> floraEffectDiscoveries;
  bool floraDiscoveryRecognized = false;
  std::vector<std::string> recognizedFoodListDiscoveries;
  std::vector<GutFloraMutationEffect> recognizedFloraEffectDiscoveries;
  FIELDS(key, floraDiscovered, foodListDiscoveries, floraEffectDiscoveries, floraDiscoveryRecognized,
         recognizedFoodListDiscoveries, recognizedFloraEffectDiscoveries)
};

struct SaveableDogDenManager {
  std::optional<SerializableDictionary<uint64_t, uint64_t>> denToDogDict;  // never filled
  FIELDS(denToDogDict)
};

/// Everything in a save slot but its name. What has never been saved is missing.
struct PlayerData {
  bool newSave = true;  // never saved in full
  bool initialEggCollected = false;
  bool hasGeneratedCorePortraits = false;
  std::optional<SaveableDogs> dogs;
  std::optional<SaveableGoals> goals;
  std::optional<SaveableDateTime> dateTime;
  std::optional<SaveableInventory> inventory;
  std::optional<SaveableResearchStatus> research;
  uint64_t IDCounter = 0;  // the next ordinary object id
  std::optional<SaveableTaggedObjects> worldTaggedObjectsHome;
  std::optional<SaveableDogHome> dogPenHome, dogPenBreedingCenter;
  std::optional<std::vector<SaveableFloraUnlock>> floraUnlocks;
  TutorialState tutorialState = TutorialState::WELCOME_CONVO;
  bool needsHomeLoad = false;                 // not used
  GameMode currentGameMode = GameMode::HOME;  // not used: the scene tells the mode
  std::optional<SaveableDogDenManager> dogDenManager;
  std::optional<SaveableDog> dogToBreedA, dogToBreedB;  // the parents on their way to the breeding centre
  bool dogDeathEnabled = true;
  bool passiveModeEnabled = false;
  bool cappedGenetics = false;
  bool ghostAutoSpawnDisabled = false;
  bool customAverageAdultDogLifespan = false;
  int customAverageAdultDogLifespanInMinutes = 35;
  FIELDS(newSave, initialEggCollected, hasGeneratedCorePortraits, dogs, goals, dateTime, inventory, research, IDCounter,
         worldTaggedObjectsHome, dogPenHome, dogPenBreedingCenter, floraUnlocks, tutorialState, needsHomeLoad,
         currentGameMode, dogDenManager, dogToBreedA, dogToBreedB, dogDeathEnabled, passiveModeEnabled, cappedGenetics,
         ghostAutoSpawnDisabled, customAverageAdultDogLifespan, customAverageAdultDogLifespanInMinutes)
};

/// A save slot.
struct SaveFile {
  std::string fileName = "%error%";  // the slot's name, as the player typed it
  std::optional<PlayerData> mainData{std::in_place};
  FIELDS(fileName, mainData)
};

// Describes all records; compiled once.
extern template const Type& TypeOf<SaveFile>();
