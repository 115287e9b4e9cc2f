#pragma once
#include <functional>
#include <optional>

#include "engine/scene/Component.h"

class ActiveSaveFile;
struct PlayerData;
struct SaveableDog;
struct SaveFile;

/// Told once whether it went well. It may be empty, and must mind that its maker can be gone by then.
using SaveFinishedCallback = std::function<void(bool success)>;

/// What a save takes anew from the living game. All else stays in the file as it was loaded.
struct SaveParts {
  bool buildables = false, inventory = false, dateTime = false, worldObjects = false, dogs = false, tutorial = false;
  bool research = false, floraUnlocks = false, dogDenManager = false, goals = false;

  static SaveParts Everything() { return {true, true, true, true, true, true, true, true, true, true}; }
  /// What comes home from the breeding centre, where neither the house nor its dogs are.
  static SaveParts Luggage() { return {.inventory = true, .dateTime = true, .goals = true}; }
};

/// Loads the active slot into one scene, and saves that scene. It sits beside the registry and lives as long.
class SaveLoadManager : public Component {
 public:
  /// None in a scene without a registry.
  static Ref<SaveLoadManager> Current();

  void SetActiveFile(const std::string& newActiveFile);
  /// The records as they were loaded or last saved; null until the slot is read.
  const PlayerData* LoadedPlayerData() const;

  // --- Saves. They run here, one after the other, and so outlive whoever asks: `co_await SaveEverything(done).End()`.

  Running SaveData(SaveParts parts, SaveFinishedCallback callback);
  Running SaveEverything(SaveFinishedCallback callback = {});
  Running SaveGameplaySettings(SaveFinishedCallback callback);
  Running SaveDogsForBreeding(const SaveableDog& dogA, const SaveableDog& dogB, SaveFinishedCallback callback);
  Running ClearBreedingDogs(SaveFinishedCallback callback);
  Running ClearCameraFocus(SaveFinishedCallback callback);
  bool IsSaving() const { return savesFinished < savesRequested; }
  /// Lets the game go on, unseen, until all that was to be saved is written. For a program that is about to end.
  static void FinishSaves(World& world);
  /// Hands the records of a failed save to the next scene, so that nothing is lost while the program runs.
  void KeepUnsavedGame();

  /// The parents that came to the breeding centre; null, and an error, when there are none.
  const SaveableDog* GetDogA() const;
  const SaveableDog* GetDogB() const;

  // --- loading

  /// Reads the active slot at the end of the frame. Where there is no slot at all, as when a developer starts a scene
  /// by itself, that is a new game past the tutorial.
  void LoadData(SaveFinishedCallback callback);
  bool HasBegunLoading() const { return hasBegunLoading; }
  bool HasGeneratedPortraits() const;

  /// Hands the records to the scene's services, stage by stage; the free objects only when asked to.
  void LoadNonDependentData(bool loadPenData);
  // These three follow when the construction manager stands.
  void LoadBuildables();
  void LoadDogs();
  void LoadDogDens();
  /// The dog registry runs it when all dogs have their bodies.
  void LoadCocoons();

  enum class Stage {
    GameplaySettings,
    Goals,
    GameMode,
    Tutorial,
    DateTime,
    Research,
    Inventory,
    FloraUnlocks,
    GhostManager,
    Buildables,
    Dogs,
    DogDens,
    Construction,
    WorldObjects,
    NonDependentData,
    Cocoons
  };
  static constexpr size_t stageCount = 16;
  /// The stages that have run, in that order.
  std::vector<Stage> loadedStages;
  bool allDataLoaded = false;
  FIELDS(loadedStages, allDataLoaded)

  void Save() { SaveEverything(); }
  CALLS(Save)

 private:
  struct SaveRequest {
    std::string caller;  // for the log
    bool waitsForFrameEnd;
    std::function<void(PlayerData&)> change;
    SaveFinishedCallback callback;
  };
  Running Request(SaveRequest request);
  Routine SerializeSaveFileSafely(SaveRequest request, int turn);
  void Refresh(PlayerData& data, SaveParts parts) const;
  std::string ActiveFile() const;
  const SaveableDog* Parent(std::optional<SaveableDog> PlayerData::*which) const;

  Routine LoadGame(SaveFinishedCallback callback);
  bool LoadDebugSave(const std::string& path);
  void RunStage(Stage stage, const std::function<void(PlayerData&)>& load);
  void LoadGameplaySettings();
  void LoadGoals();
  void LoadGameMode();
  void LoadTutorial();
  void LoadDateTime();
  void LoadResearch();
  void LoadInventory();
  void LoadFloraUnlocks();
  void LoadGhostManager();
  void LoadConstruction();
  void LoadWorldObjects();
  void OnSingleDataLoaded();
  void OnAllDataLoaded();

  std::shared_ptr<SaveFile> loadedFile;  // every save changes it in place and writes it whole
  bool hasBegunLoading = false;
  bool mayWrite = true;  // not when the slot was left unread
  int savesRequested = 0, savesFinished = 0;
};
