#pragma once
#include "engine/scene/Ref.h"
#include "progression/tutorial/TutorialState.h"

class Object;
struct PlacedObjectInfo;
struct RoomCustomizationObject;

/// Leads the player through his first game, state by state. This is where the game asks how far that has come and tells
/// what the player has done; what each state says and shows is the business of the scene's TutorialGuide.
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
  /// Begins the state from its start: when the game has loaded, and after each of the following.
  static void RunCurrentState();
  static void SetCurrentState(TutorialState state) { currentTutorialState = state; }
  static void AdvanceCurrentState();
  static void TutorialComplete();
  static void OnSceneChange();

  // --- What the game tells while the tutorial is active. Each matters in a state or two, and is ignored in the others.

  static void OnDogNamed();
  static void OnDogStorageScreenOpened();
  static void OnDogStorageScreenClosed();
  static void OnEnterStandardMode();
  static void OnEnterPlacementMode();
  /// A room can be decorated now, or no longer.
  static void OnDecorateKnobChanged();
  static void OnUtilitiesTabVisible();
  static void OnUtilitiesTabHidden();
  static void OnPlacementStart(const RoomCustomizationObject& entry);
  static void OnPlacementEnd();
  static void OnObjectPlaced(const PlacedObjectInfo& info);
  static void OnObjectRemoved(const PlacedObjectInfo& info);
  static void OnFoodDispensed(const Ref<Object>& food);
  static void OnCocoonCreated();
  static void OnDogMutationFinished();
  static void OnDogHatched();

  // --- Told at any time: the first egg of a game leads to the breeding console.

  static void ReportEggCollected();
  static void OnBreedingGUIOpened();

 private:
  static inline bool waitingForBreedingGUIToOpen = false;
};
