/*
 * Brings a saved game back in two steps. LoadGame decides where the game comes from (one kept in
 * memory, a debug choice or the slot on disk), leaves it in loadedFile and reports through the
 * callback. The stage methods then hand the records of that game to the managers of the scene.
 * Each goes through RunStage, which catches its exceptions and counts it. When the count is full,
 * the tutorial is set going, once.
 */
#include "persistence/saving/SaveLoadManager.h"
#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/resources/PrivateFiles.h"
#include "gut_garden/flora/FloraManager.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "persistence/clock/GlobalClock.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/ActiveSaveFile.h"
#include "persistence/saving/SafeWrite.h"
#include "persistence/saving/SaveSlots.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

// --- reading the slot

static std::shared_ptr<SaveFile> GamePastTheTutorial() {
  // Stands in for a file when the active name is the one that SaveSlots reserves. The first save
  // then picks a real slot name, in SerializeSaveFileSafely.
  const auto game = std::make_shared<SaveFile>();
  game->fileName = "Home";
  game->mainData->tutorialState = TutorialState::FINISHED;
  return game;
}

void SaveLoadManager::LoadData(SaveFinishedCallback callback) {
  // Set at once, since the routine itself waits for the end of the frame before it does anything.
  hasBegunLoading = true;
  Run(LoadGame(std::move(callback)));
}

Routine SaveLoadManager::LoadGame(SaveFinishedCallback callback) {
  co_await EndOfFrame();
  const Ref<CheatEngine> cheats = CheatEngine::cheatRef;
  const std::string fileName = ActiveFile();
  // The exchange empties the holder, so the kept game is used for one load and the next goes back
  // to the slot. It comes before the cheats and the file, for it is newer than what the disk
  // holds.
  if (const auto holder = GlobalIfAny<ActiveSaveFile>()) loadedFile = std::exchange(holder->unsavedGame, nullptr);
  if (loadedFile) co_return callback(true);
  if (cheats && cheats->clearDataOnLoad) {
    loadedFile = std::make_shared<SaveFile>();
    // Saves are refused from here on, so the blank game cannot replace the one in the slot.
    mayWrite = false;
    co_return callback(true);
  }
  if (cheats && !cheats->debugSave.empty()) co_return callback(LoadDebugSave(cheats->debugSave));
  if (fileName == SaveSlots::saveGameFilename) {
    loadedFile = GamePastTheTutorial();
    co_return callback(true);
  }
  // A missing file is reported straight away: the tries below are for a file that is there but
  // cannot be read at the moment.
  if (!PrivateFiles::Exists(fileName)) co_return callback(false);

  // Only a FileError leads to another round. With 20 tries and 0.05 seconds between them there are
  // 19 waits, about 0.95 seconds, before the load gives up. A file that is read but yields no game
  // ends the loop at once, with loadedFile still null.
  for (int tries = 1;; ++tries) {
    try {
      if (std::optional<SaveFile> file = SaveSlots::Read(fileName))
        loadedFile = std::make_shared<SaveFile>(std::move(*file));
      break;
    } catch (const FileError& problem) {
      Log::Warning("IO Exception during LoadGame(). Retrying.");
      if (tries == SafeWrite::numFileReadTries) Log::Error(problem.what());
      if (tries == SafeWrite::numFileReadTries) break;
    } catch (const std::exception& problem) {
      Log::Error(problem.what());
      break;
    }
    // The wait stands outside the handlers because C++ does not allow co_await inside a catch
    // block.
    co_await RealSeconds(SafeWrite::secondsBetweenTries);
  }
  if (!loadedFile) Log::Error("Exception during LoadGame()");
  callback(loadedFile != nullptr);
}

bool SaveLoadManager::LoadDebugSave(const std::string& path) {
  const std::optional<std::string> bytes = Resources::ReadFile(path);
  std::optional<SaveFile> file = bytes ? FromBinary<SaveFile>(*bytes, path) : std::nullopt;
  // The stages dereference mainData without asking, so a file that lacks it is turned down here.
  if (!file || !file->mainData) {
    Log::Error("Something went wrong while opening the save file.");
    return false;
  }
  loadedFile = std::make_shared<SaveFile>(std::move(*file));
  // Later saves go under this name, where there is a holder to keep it, and not over the slot that
  // was active.
  SetActiveFile("/HeyImTemporaryAndThereShouldOnlyBeOneOfMe.dat");
  return true;
}

// --- the stages

template <class Record>
static const Record* IfSaved(const std::optional<Record>& record) {
  // The pointer leads into the loaded game itself, so it must not outlive the record. A record
  // that was never saved becomes null, and the receiver has to cope with that.
  return record ? &*record : nullptr;
}

static bool IsAtHome() {
  return SceneManagerBase::CurrentMode() == GameMode::HOME;
}

// Runs the stages in a fixed order, and ends with an empty one that marks the whole group as done.
// World objects are left to the caller when `loadPenData` is false, and cocoons are not part of
// this at all: LoadCocoons needs a call of its own.
void SaveLoadManager::LoadNonDependentData(bool loadPenData) {
  // Before anything is made: whatever needs a new id must not get one that a record holds.
  ObjectRegistration::registryRef->LoadIDCounter(LoadedPlayerData());
  LoadGameplaySettings();
  LoadGoals();
  LoadGameMode();
  LoadTutorial();
  LoadDateTime();
  LoadResearch();
  LoadInventory();
  LoadFloraUnlocks();
  LoadGhostManager();
  LoadConstruction();
  if (loadPenData) LoadWorldObjects();
  RunStage(Stage::NonDependentData, nullptr);
}

/// A stage that goes wrong does not hold up the others.
void SaveLoadManager::RunStage(Stage stage, const std::function<void(PlayerData&)>& load) {
  // Without a game no stage is counted either, so the tutorial is not started.
  if (!loadedFile) return;
  try {
    if (load) load(*loadedFile->mainData);
  } catch (const std::exception& problem) {
    Log::Error("Loading " + NameOf(stage) + " went wrong: " + problem.what());
  }
  // A stage that threw is counted too, or the total would never be reached. One that runs twice is
  // counted once.
  if (!std::ranges::count(loadedStages, stage)) loadedStages.push_back(stage);
  OnSingleDataLoaded();
}

void SaveLoadManager::OnSingleDataLoaded() {
  // The exchange is reached only with a full count, and lets through the first arrival alone. A
  // stage that is repeated later does not start the tutorial again.
  if (loadedStages.size() == stageCount && !std::exchange(allDataLoaded, true)) OnAllDataLoaded();
}

void SaveLoadManager::OnAllDataLoaded() {
  // LoadTutorial merely puts the state in place; acting on it waits until the other stages have
  // had their turn.
  TutorialController::RunCurrentState();
}

void SaveLoadManager::LoadGameplaySettings() {
  RunStage(Stage::GameplaySettings, GameSettings::LoadGameplayOptions);
}

void SaveLoadManager::LoadGoals() {
  RunStage(Stage::Goals, [](const PlayerData& data) {
    GoalsController::Initialize();
    GoalsController::LoadSaveableGoals(IfSaved(data.goals));
  });
}

void SaveLoadManager::LoadGameMode() {
  RunStage(Stage::GameMode, [](const PlayerData&) {
    if (const auto scene = Global<SceneManagerBase>()) scene->SetGameMode();
  });
}

void SaveLoadManager::LoadTutorial() {
  RunStage(Stage::Tutorial, [](const PlayerData& data) {
    // The reset goes first, so that the saved values have the last word.
    TutorialController::ResetTutorial();
    TutorialController::currentTutorialState = data.tutorialState;
    TutorialController::initialEggCollected = data.initialEggCollected;
  });
}

void SaveLoadManager::LoadDateTime() {
  RunStage(Stage::DateTime, [](const PlayerData& data) {
    if (const auto clock = Global<GlobalClock>()) clock->LoadSavedDateTime(IfSaved(data.dateTime));
  });
}

void SaveLoadManager::LoadResearch() {
  RunStage(Stage::Research, [](const PlayerData& data) {
    if (const auto research = Global<ResearchManager>()) research->LoadSavedResearch(IfSaved(data.research));
  });
}

void SaveLoadManager::LoadInventory() {
  RunStage(Stage::Inventory, [](const PlayerData& data) {
    if (const auto inventory = Global<InventoryManager>()) inventory->LoadInventory(IfSaved(data.inventory));
  });
}

void SaveLoadManager::LoadFloraUnlocks() {
  RunStage(Stage::FloraUnlocks, [](const PlayerData& data) {
    if (const auto flora = GlobalIfAny<FloraManager>()) flora->LoadSavedFloraUnlocks(IfSaved(data.floraUnlocks));
  });
}

void SaveLoadManager::LoadGhostManager() {
  RunStage(Stage::GhostManager, nullptr);  // ghosts are never saved, and memorials report themselves
}

void SaveLoadManager::LoadConstruction() {
  RunStage(Stage::Construction, [this](const PlayerData&) {
    if (const auto construction = GlobalIfAny<ConstructionManager>()) construction->InitializeConstructionManager();
    else Log::Error("No ConstructionManager found while in Game Mode: " + NameOf(SceneManagerBase::CurrentMode()));
    // These three are stages of their own: each catches its own failure, so the next one still
    // runs. They are counted before Construction, which is counted when this function returns.
    LoadBuildables();
    LoadDogs();
    LoadDogDens();
  });
}

void SaveLoadManager::LoadBuildables() {
  RunStage(Stage::Buildables, [](PlayerData& data) {
    // A reference, not a copy: LoadDogHome gets the record as FindFormerPlaces leaves it. That
    // search uses the records of the home in either scene, and has to come before the rooms are
    // built.
    const auto& saved = IsAtHome() ? data.dogPenHome : data.dogPenBreedingCenter;
    if (data.dogPenHome && data.worldTaggedObjectsHome)
      DenInteriorManager::FindFormerPlaces(*data.dogPenHome, *data.worldTaggedObjectsHome);
    if (const auto home = GlobalIfAny<DogHome>()) home->LoadDogHome(saved ? &*saved : nullptr);
  });
}

void SaveLoadManager::LoadDogs() {
  RunStage(Stage::Dogs, [](PlayerData& data) {
    if (const auto dogs = Global<DogRegistration>()) dogs->LoadSavedDogs(data, IsAtHome());
  });
}

void SaveLoadManager::LoadDogDens() {
  RunStage(Stage::DogDens, nullptr);  // their record is always empty: dens come back as placed objects
}

void SaveLoadManager::LoadWorldObjects() {
  RunStage(Stage::WorldObjects, [this](const PlayerData& data) {
    // This leaves only the lambda. Away from home the stage loads nothing but still counts, as the
    // full total needs it.
    if (!IsAtHome()) return;
    ObjectRegistration::registryRef->LoadTaggedObjects(IfSaved(data.worldTaggedObjectsHome));
    CallIn(0.1f, DenInteriorManager::BringInStrayObjects);  // when they are registered
  });
}

void SaveLoadManager::LoadCocoons() {
  RunStage(Stage::Cocoons, [](const PlayerData& data) {
    if (IsAtHome()) ObjectRegistration::registryRef->LoadCocoons(IfSaved(data.worldTaggedObjectsHome));
  });
}
