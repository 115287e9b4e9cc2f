#pragma once
#include "core/registry/Global.h"
#include "persistence/saving/SaveLoadManager.h"
#include "persistence/scenes/GameMode.h"

/// Knows what kind of scene this is, and leads out of it: decides what is saved, and clears the world for the journey.
/// Nothing that lives crosses to the next scene, which builds itself from the save file.
class SceneManagerBase : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::SCENE_MANAGER;

  std::string titleSceneName = "00_title", homeSceneName = "01_home", breedingSceneName = "02_breedingCenter";
  GameMode currentGameMode = GameMode::HOME;
  bool sceneStarted = false;  // from the lifting of the curtain until the dogs are sent away
  FIELDS(titleSceneName, homeSceneName, breedingSceneName, currentGameMode, sceneStarted)

  /// By the scene's name. The title counts as home.
  void SetGameMode();
  GameMode GetGameMode() const { return currentGameMode; }
  /// HOME where there is no scene manager.
  static GameMode CurrentMode();

  // --- arriving

  /// A derived manager prepares its scene, and calls back once when that may be seen.
  using PreloadCallback = Callback;
  virtual void PreloadScene(PreloadCallback callback);
  virtual void StartScene();
  bool HasSceneStarted() const { return sceneStarted; }

  // --- leaving

  /// Saves nothing.
  void GoToTitle();
  /// Saves the inventory, the clock and the goals, and travels even when that fails.
  void GoHome(bool forceTravel, bool clearBreedingDogs);
  /// Saves the parents, then everything. When either fails the player stays, and the callback is told.
  void GoToBreedingCenter(const SaveableDog& dogA, const SaveableDog& dogB, SaveFinishedCallback callback);
  CALLS(GoToTitle)

  enum class Saving { Nothing, InventoryDateTimeAndGoals, Everything };
  Routine TransitionToScene(GameMode newSceneMode, SaveFinishedCallback callback, Saving saving,
                            bool forceTravelOnFailure);

  void Created() override { SetGameMode(); }

 private:
  Routine GoHomeRoutine(bool clearBreedingDogs);
  Routine PrepareRoutine(bool willSave);
  void LeaveWorld();
  std::string SceneNameFor(GameMode mode) const;
  static void SceneTransitionFinishedCallback(bool saveResult);

  bool sceneTransitionInProgress = false;
  bool isClearingBreedingDogs = false;
};
