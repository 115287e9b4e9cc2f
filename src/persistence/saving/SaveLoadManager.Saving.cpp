/*
 * Takes requests to save and works them off one at a time. Each public method wraps its change to
 * the player data in a request, and Request gives it a turn number. The routine waits for that
 * turn and for dogs on their way, applies the change to the loaded game, and lets SafeWrite bring
 * the whole game to the disk. Even a small request therefore writes the complete file, with
 * whatever earlier requests changed. The callback hears whether it was saved.
 */
#include "persistence/saving/SaveLoadManager.h"
#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/World.h"
#include "gut_garden/flora/FloraManager.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/clock/GlobalClock.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/ActiveSaveFile.h"
#include "persistence/saving/SafeWrite.h"
#include "persistence/saving/SaveSlots.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

// Also tells a full save from the smaller ones when a message for a refused save is chosen.
static constexpr const char* fullSave = "SaveGame()";

Running SaveLoadManager::SaveData(SaveParts parts, SaveFinishedCallback callback) {
  return Request({fullSave, true, [this, parts](PlayerData& data) { Refresh(data, parts); }, std::move(callback)});
}

Running SaveLoadManager::SaveEverything(SaveFinishedCallback callback) {
  return SaveData(SaveParts::Everything(), std::move(callback));
}

Running SaveLoadManager::SaveGameplaySettings(SaveFinishedCallback callback) {
  return Request({"SaveGameplaySettings()", false, GameSettings::SaveGameplayOptions, std::move(callback)});
}

Running SaveLoadManager::SaveDogsForBreeding(const SaveableDog& dogA, const SaveableDog& dogB,
                                             SaveFinishedCallback callback) {
  // The dogs are captured by value: the change may be applied frames later, when the caller's
  // references need no longer be valid.
  const auto Store = [dogA, dogB](PlayerData& data) {
    data.dogToBreedA = dogA;
    data.dogToBreedB = dogB;
  };
  return Request({"SaveDogsForBreeding()", false, Store, std::move(callback)});
}

Running SaveLoadManager::ClearBreedingDogs(SaveFinishedCallback callback) {
  const auto Clear = [](PlayerData& data) { data.dogToBreedA = data.dogToBreedB = std::nullopt; };
  return Request({"ClearBreedingDogs()", false, Clear, std::move(callback)});
}

Running SaveLoadManager::ClearCameraFocus(SaveFinishedCallback callback) {
  const auto Clear = [](PlayerData& data) {
    if (data.dogPenHome) data.dogPenHome->lastFocusedRoomUID = 0;
  };
  return Request({"ClearCameraFocus()", true, Clear, std::move(callback)});
}

void SaveLoadManager::FinishSaves(World& world) {
  static constexpr float step = 0.05f, longest = 10;  // seconds
  world.Get<Drawing>().isOn = false;
  // Saves are routines that go on only as frames pass, so the world is ticked by hand. Steps of
  // 0.05 up to 10 seconds make about 200 ticks at most; then it stops waiting, finished or not.
  for (float passed = 0; Current() && Current()->IsSaving() && passed < longest; passed += step) world.Tick(step);
}

void SaveLoadManager::KeepUnsavedGame() {
  // The game is shared, not copied, and LoadGame of the next scene takes it out again. One that
  // may not be written is not passed on either.
  if (const auto holder = Global<ActiveSaveFile>(); holder && mayWrite) holder->unsavedGame = loadedFile;
}

// Overwrites the chosen parts of the loaded game with the living state. A part that was not asked
// for, or whose manager is absent, keeps the record it had.
void SaveLoadManager::Refresh(PlayerData& data, SaveParts parts) const {
  data.newSave = false;
  data.hasGeneratedCorePortraits = true;
  const bool isHome = SceneManagerBase::CurrentMode() == GameMode::HOME;
  ObjectRegistration& registry = *ObjectRegistration::registryRef;

  // A room in the player's hand is put back, or its dogs and things would be saved where it is parked.
  if (const auto construction = GlobalIfAny<ConstructionManager>(); construction && construction->GetLiftedRoom())
    construction->SetSubMode(ConstructionManager::SubMode::STANDARD);
  ObjectPlacementManager::ReturnToIdle();  // so is a lifted thing, which no room lists
  // With this override, what is built in the home scene is stored as the breeding center. It
  // affects the buildables alone.
  const bool isCenterBuiltHere = CheatEngine::cheatRef && CheatEngine::cheatRef->saveModeBreedingOverride;
  if (const auto home = parts.buildables ? GlobalIfAny<DogHome>() : nullptr)
    (isHome && !isCenterBuiltHere ? data.dogPenHome : data.dogPenBreedingCenter) = home->GetSavedDogHome();
  if (const auto inventory = parts.inventory ? Global<InventoryManager>() : nullptr)
    data.inventory = inventory->playerInventory.GetSavedInventory();
  if (const auto research = parts.research ? Global<ResearchManager>() : nullptr)
    data.research = research->GetSaveableResearch();
  if (parts.goals) data.goals = GoalsController::GetSaveableGoals();
  if (const auto flora = parts.floraUnlocks ? GlobalIfAny<FloraManager>() : nullptr)
    data.floraUnlocks = flora->GetSaveableFloraUnlocks();
  if (const auto clock = parts.dateTime ? Global<GlobalClock>() : nullptr) data.dateTime = clock->GetSavedDateTime();
  if (parts.worldObjects) {
    // The counter is kept in every scene, since ids are handed out away from home too. The objects
    // are taken only at home, so that another scene does not replace the home's list with its own.
    registry.SaveIDCounter(data);
    if (isHome) data.worldTaggedObjectsHome = registry.GetSavedTaggedObjects();
  }
  if (const auto dogs = parts.dogs ? Global<DogRegistration>() : nullptr) data.dogs = dogs->GetSavedDogs();
  if (parts.dogDenManager) data.dogDenManager.emplace();  // dens keep what they need as placed objects
  if (parts.tutorial) {
    data.tutorialState = TutorialController::currentTutorialState;
    data.initialEggCollected = TutorialController::initialEggCollected;
  }
}

Running SaveLoadManager::Request(SaveRequest request) {
  // The number is drawn when the request is made, not when the routine gets going, so saves finish
  // in the order in which they were asked for.
  return Run(SerializeSaveFileSafely(std::move(request), savesRequested++));
}

/// Such as one that is neither in its cocoon nor out of it, or a gift that has no record before it has a body.
static bool IsDogOnItsWay() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  return dogs && (dogs->AnyDogHatching() || dogs->IsLoadingOwnedDogs());
}

Routine SaveLoadManager::SerializeSaveFileSafely(SaveRequest request, int turn) {
  // The turn is compared with the number of finished saves: turn 0 may go at once, turn 1 when one
  // save has ended. Both conditions are checked anew after each frame, as a dog may set out while
  // the save is queued.
  if (request.waitsForFrameEnd) co_await EndOfFrame();
  while (savesFinished < turn || IsDogOnItsWay()) co_await EndOfFrame();

  std::optional<SafeWrite> write;
  if (!loadedFile || !mayWrite) {
    Log::Error(request.caller == fullSave ? "Could not open FileStream. Missing references."
                                          : "No active save file for: " + SaveSlots::FullPath(ActiveFile()));
  } else {
    try {
      // The reserved name stands for no slot, so the game gets a file name of its own before its
      // first write.
      if (ActiveFile() == SaveSlots::saveGameFilename) SetActiveFile(SaveSlots::GetNewFileName());
      // The change stays in the loaded game even if the disk refuses it. A later save includes it,
      // and KeepUnsavedGame can carry it to the next scene.
      request.change(*loadedFile->mainData);
      write.emplace(ActiveFile(), *loadedFile, request.caller);
    } catch (const std::exception& problem) {
      Log::Error(problem.what());
      Log::Error("Something went wrong during saving.");
    }
  }
  // A request that was turned away above has no write, and falls through as failed so that the
  // steps below still happen.
  SafeWrite::Outcome outcome = write ? write->Try() : SafeWrite::Outcome::Failed;
  while (outcome == SafeWrite::Outcome::TryAgain) {
    co_await RealSeconds(SafeWrite::secondsBetweenTries);
    outcome = write->Try();
  }
  // Counted on failure as well, or the requests behind this one would wait forever. It comes
  // before the callback, which thus finds this save finished.
  ++savesFinished;
  if (request.callback) request.callback(outcome == SafeWrite::Outcome::Saved);
}
