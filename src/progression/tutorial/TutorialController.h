#pragma once
#include "engine/scene/Ref.h"
#include "progression/tutorial/TutorialState.h"

class Object;
struct PlacedObjectInfo;
struct RoomCustomizationObject;

/// Leads the player through his first game.
class TutorialController {
 public:
  // Both are saved.
  static inline TutorialState currentTutorialState = TutorialState::FINISHED;
  static inline bool initialEggCollected = false;

  static bool IsTutorialActive();
  /// During the tutorial a dog grows only when it has been fed.
  static bool CanTickDogBrainAge() { return currentTutorialState > TutorialState::FEED_DOG_PROMPT; }
  static TutorialState GetCurrentState() { return currentTutorialState; }
  static bool HasInitialEggBeenCollected() { return initialEggCollected; }

  /// Before a saved state is set.
  static void ResetTutorial();
  /// When the game has loaded.
  static void RunCurrentState();

  // Stand-in: what the game tells the tutorial, which does not listen yet.
  static void OnSceneChange() {}
  static void OnDogNamed() {}
  static void OnDogStorageScreenOpened() {}
  static void OnDogStorageScreenClosed() {}
  static void OnEnterStandardMode() {}
  static void OnEnterPlacementMode() {}
  static void OnUtilitiesTabVisible() {}
  static void OnUtilitiesTabHidden() {}
  static void OnPlacementStart(const RoomCustomizationObject&) {}
  static void OnPlacementEnd() {}
  static void OnObjectPlaced(const PlacedObjectInfo&) {}
  static void OnObjectRemoved(const PlacedObjectInfo&) {}
  static void OnFoodDispensed(const Ref<Object>& /*food*/) {}
  static void OnCocoonCreated() {}
  static void OnDogMutationFinished() {}
  static void OnDogHatched() {}
  static void ReportEggCollected() { initialEggCollected = true; }
  static void OnBreedingGUIOpened() {}
};
