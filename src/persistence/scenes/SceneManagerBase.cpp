/*
 * Leads the player from one scene to another. The three journeys differ in what they save and
 * whether a failed save holds them back, and they meet in `TransitionToScene`. That routine lets
 * outstanding work finish, saves, empties the world and then hands over to the curtain, which
 * loads the next scene. The save must come before the emptying, because the dogs are destroyed
 * there. Two flags, together with the curtain's own, keep journeys from overlapping while these
 * routines wait.
 */
#include "persistence/scenes/SceneManagerBase.h"

#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDenManager.h"
#include "persistence/clock/PauseController.h"
#include "persistence/saving/ActiveSaveFile.h"
#include "persistence/scenes/SceneTransition.h"
#include "presentation/audio/SFXOverlord.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(SceneManagerBase)

void SceneManagerBase::SetGameMode() {
  // The match is by part of the name and minds capitals: "02_breedingCenter" holds "breeding". A
  // name with none of the words leaves the mode as it was.
  const std::string& scene = object->world.SceneName();
  const auto Has = [&](const char* word) { return scene.find(word) != std::string::npos; };
  if (Has("title") || Has("home")) currentGameMode = GameMode::HOME;
  else if (Has("breeding")) currentGameMode = GameMode::BREEDING;
  else Log::Error("No valid scene found");
}

GameMode SceneManagerBase::CurrentMode() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return scene ? scene->currentGameMode : GameMode::HOME;
}

// --- arriving

void SceneManagerBase::PreloadScene(PreloadCallback callback) {
  // There is nothing to prepare here, so the callback runs before this returns. A derived manager
  // may call it later, and the curtain stays closed until then.
  sceneStarted = false;
  callback();
}

void SceneManagerBase::StartScene() {
  // `SceneTransition` calls this when its curtain is gone, or at once when no loading has begun.
  object->world.Get<SFXOverlord>().RemoveAllSFXLocks();
  sceneStarted = true;
}

// --- the three journeys

void SceneManagerBase::SceneTransitionFinishedCallback(bool saveResult) {
  // The journeys that use this travel even without a save, so false reaches it when another
  // journey is already under way.
  if (!saveResult) Log::Error("Something went wrong while transitioning between scenes. Unable to save.");
}

void SceneManagerBase::GoToTitle() {
  Run(TransitionToScene(GameMode::TITLE, SceneTransitionFinishedCallback, Saving::Nothing, true));
}

void SceneManagerBase::GoHome(bool forceTravel, bool clearBreedingDogs) {
  if (isClearingBreedingDogs) return Log::Error("Attempting to clear breeding dogs but we're already doing that.");
  // The title counts as home, so the way from the title into the house needs `forceTravel`.
  if (!forceTravel && currentGameMode == GameMode::HOME)
    return Log::Error("Attempting to travel home when we're already there.");
  Run(GoHomeRoutine(clearBreedingDogs));
}

Routine SceneManagerBase::GoHomeRoutine(bool clearBreedingDogs) {
  if (clearBreedingDogs) {
    // Covers the wait for the save below, during which `sceneTransitionInProgress` is not yet set
    // and a second `GoHome` would otherwise get through.
    isClearingBreedingDogs = true;
    const Running clearing = SaveLoadManager::Current()->ClearBreedingDogs(nullptr);
    if (clearing) co_await clearing.End();
    isClearingBreedingDogs = false;
  }
  object->world.Get<SFXOverlord>().RemoveAllSFXLocks();
  // The house and its dogs are not in this save, so their records stay in the file as they were
  // loaded.
  Run(TransitionToScene(GameMode::HOME, SceneTransitionFinishedCallback, Saving::InventoryDateTimeAndGoals, true));
}

void SceneManagerBase::GoToBreedingCenter(const SaveableDog& dogA, const SaveableDog& dogB,
                                          SaveFinishedCallback callback) {
  // The parents are written first, as the breeding scene reads them from the file. The journey
  // starts from the callback, and so not before that save is done.
  SaveLoadManager::Current()->SaveDogsForBreeding(dogA, dogB, [this, callback](bool success) {
    if (success) {
      Run(TransitionToScene(GameMode::BREEDING, callback, Saving::Everything, false));
      return;
    }
    Log::Error("Unable to save dogs for breeding. Cancelling breeding request.");
    if (callback) callback(false);
  });
}

// --- what they have in common

Routine SceneManagerBase::TransitionToScene(GameMode newSceneMode, SaveFinishedCallback callback, Saving saving,
                                            bool forceTravelOnFailure) {
  // An empty callback is replaced here, so that the calls below need no check.
  if (!callback) callback = [](bool) {};
  const Ref<SceneTransition> curtain = Global<SceneTransition>();
  // Once the dogs are gone, a second journey would save a home without them.
  if (sceneTransitionInProgress || curtain->IsTransitioning()) {
    Log::Error("Attempting to double-transition scenes.");
    co_return callback(false);
  }
  // Set before the first wait, so that a second call in a later frame is turned away. It is
  // cleared once the curtain has its own flag up, or when the player stays.
  sceneTransitionInProgress = true;
  co_await PrepareRoutine(saving != Saving::Nothing);

  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  const SaveParts parts = saving == Saving::Everything ? SaveParts::Everything() : SaveParts::Luggage();
  // True from the start when nothing is to be saved, which skips the loop. It is shared because a
  // save outlives its asker, and its callback may write here when this routine is gone.
  const auto isSaved = std::make_shared<bool>(saving == Saving::Nothing);
  // A journey that cannot be called off has a second go.
  for (int goes = forceTravelOnFailure ? 2 : 1; goes > 0 && !*isSaved; --goes) {
    const Running save = saves->SaveData(parts, [isSaved](bool success) { *isSaved = success; });
    co_await save.End();
  }
  if (!*isSaved) {
    Log::Error("Save failure during TransitionToScene: " + NameOf(newSceneMode));
    // The dogs still stand at this point, so the player can simply stay. After `LeaveWorld` there
    // is no way back.
    if (!forceTravelOnFailure) {
      sceneTransitionInProgress = false;
      co_return callback(false);
    }
    saves->KeepUnsavedGame();
    // The next scene shows this when its curtain is removed.
    if (const auto holder = Global<ActiveSaveFile>()) holder->notice = "GUI/GUI_SAVE_KEPT_IN_MEMORY";
  }

  // From here on the world is no longer fit to be saved.
  LeaveWorld();
  const std::string sceneName = SceneNameFor(newSceneMode);
  if (!sceneName.empty()) curtain->TransitionToScene(sceneName);
  sceneTransitionInProgress = false;
  // Tells that the curtain has begun to grow, not that the new scene stands. It is true after a
  // forced journey whose save failed, too.
  callback(true);
}

Routine SceneManagerBase::PrepareRoutine(bool willSave) {
  if (const auto dogs = GlobalIfAny<DogRegistration>()) {
    // A dog that is still on its way into the world belongs into the save.
    while (willSave && dogs->HasOutstandingDogRequests()) co_await NextFrame();
    // After the wait above there are none left. On a journey without a save this drops those still
    // open.
    dogs->CancelAllDogRequests();
  }
  if (const auto construction = GlobalIfAny<ConstructionManager>()) construction->PrepareForTravel();
  if (const auto pause = GlobalIfAny<PauseController>()) pause->OnSceneChanged();

  // Earlier saves are let out first, so that the journey's own save starts when they are done. The
  // error in the log does not stop the journey.
  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  if (saves->IsSaving())
    Log::Error("Calling TransitionToScene while a save routine is still in progress. This is not expected.");
  while (saves->IsSaving()) co_await EndOfFrame();
}

void SceneManagerBase::LeaveWorld() {
  sceneStarted = false;  // no menu opens under the growing curtain, where a save would lack the dogs
  const auto dogs = GlobalIfAny<DogRegistration>();
  // Behaviors stop first and the dogs are destroyed last, so they still exist while the dens, the
  // tutorial and the registry prepare.
  if (dogs) dogs->StopAllDogBehaviors();
  DogDenManager::PrepareForTravel();
  TutorialController::OnSceneChange();
  ObjectRegistration::registryRef->PrepareForTravel();
  if (dogs) CheatEngine::DestroyAllDogs({}, true, true, true);
}

std::string SceneManagerBase::SceneNameFor(GameMode mode) const {
  switch (mode) {
    case GameMode::TITLE: return titleSceneName;
    case GameMode::BREEDING: return breedingSceneName;
    case GameMode::HOME: return homeSceneName;
  }
  Log::Error("Invalid scene mode: " + NameOf(mode));
  return "";
}
