#pragma once
#include <deque>

#include "core/registry/Global.h"
#include "core/util/LockSet.h"
#include "engine/scene/Template.h"
#include "presentation/gui/GUIManagerBase.h"

class CanvasGroup;
class GoalCompletePopup;
class TextLabel;
struct InventoryItem;
struct Researchable;

enum class GUIMode { PLAY, CONSTRUCT, OBJECT_INFO, PLACEMENT };

/// What the player sees in front of the home and of the breeding centre, and the gatekeeper of every screen that opens
/// there. Its layout, and the places where others hang their parts, are in data/services/PensHUD.json.
class GUIManagerPens : public GUIManagerBase {
 public:
  static constexpr GlobalObject slot = GlobalObject::GUI;

  // --- locks

  /// For a screen that opens: stops the hand and the HUD's buttons. The first such lock decides whether the world is
  /// blurred.
  void DisableBG(LockReason reason, bool blur = true, bool pause = true);
  void EnableBG(LockReason reason);
  bool IsBGLocked() const { return bgLocks.IsLocked(); }

  bool GUIInteractiveStatus = true;  // while nobody locks it
  void SetGUIInteractiveStatus(bool status, LockReason reason);
  bool GetGUIInteractiveStatus() const { return GUIInteractiveStatus; }
  /// Not even a screen that has closed in this frame has locked it, so that a key cannot have been meant for one.
  bool WasFreeAllFrame() const;

  /// One pop-up at a time has the player's attention. One that stomps closes all that is open, and asks the one before
  /// to close by the call that it left for that.
  using PopupStompRequest = Callback;
  void RegisterNewPopup(LockReason reason, bool stomp = false, PopupStompRequest stompRequest = {});
  void ClearPopupRegistration(LockReason reason);
  bool IsPopupLockActive() const { return currentPopupLock != LockReason::NONE; }
  Signal<> stomped;  // for screens that are neither pop-ups nor opened here: they close

  void EnableBlur();
  void DisableBlur();
  bool IsBlurActive() const;
  bool IsInputAllowed() const;

  // --- modes

  GUIMode currentGUIMode = GUIMode::PLAY;
  GUIMode GetCurrentMode() const { return currentGUIMode; }
  void OnPlayMode() { EnterMode(GUIMode::PLAY); }
  void OnBuildMode() { EnterMode(GUIMode::CONSTRUCT); }
  void OnPlacementMode() { EnterMode(GUIMode::PLACEMENT); }
  Signal<GUIMode> modeEntered;
  /// Asks the home to go back to playing, unless it is there.
  void LeaveBuildMode();
  bool CanEnterBuildMode() const { return currentGUIMode != GUIMode::OBJECT_INFO; }
  bool ModeButtonsUsable() const { return modeButtons && modeButtons->IsActiveItself(); }

  void ShowModeButtons() { Show(modeButtons, true); }
  void HideModeButtons() { Show(modeButtons, false); }
  void ShowPlayModeGUI() { Show(playModeGUI, !playModeGUILocked); }
  void HidePlayModeGUI() { Show(playModeGUI, false); }
  /// Hides it for good.
  void LockPlayModeGUI();
  void ShowBuildModeGUI() { Show(buildModeGUI, true); }
  void HideBuildModeGUI() { Show(buildModeGUI, false); }
  void ShowPlacementModeGUI() { Show(placementModeGUI, true); }
  void HidePlacementModeGUI() { Show(placementModeGUI, false); }
  /// That of the current mode.
  void EnableActiveGUI() { ShowModeGUI(currentGUIMode); }
  void DisableActiveGUI() { ShowModeGUI(std::nullopt); }
  void HideHUD() { Show(mainCanvas, false); }
  void ShowHUD() { Show(mainCanvas, true); }
  void MakeGUIVisible() { object->Activate(); }
  void MakeGUIInvisible() { object->Deactivate(); }

  // --- screens. See HudScreen.h.

  void ShowGoalsGUI() { Open(goals); }
  void OnGoalsGUIClosed() { Close(goals); }
  void ShowDogStorageGUI() { Open(storage); }
  void OnDogStorageGUIClosed() { Close(storage); }
  void ShowDogBreedingSelectionGUI() { Open(breedingSelection); }
  void OnDogBreedingSelectionGUIClosed() { Close(breedingSelection); }
  void ShowFieldGuideGUI() { Open(fieldGuide); }
  void OnFieldGuideGUIClosed() { Close(fieldGuide); }
  /// The menu takes its locks itself.
  void ShowPauseMenu();
  /// When the player closes the window, once. Behind a curtain there is nothing to lose.
  void AskBeforeQuitting();
  void RequestGenericPopup(const std::string& header, const std::string& message, Callback yes, Callback no,
                           bool cancelKeyAllowed);
  /// The same for what has befallen a dog: the player goes to see it, or stays.
  void RequestNewsOfDog(const std::string& header, const std::string& message, Callback goToDog, Callback stay);
  /// The call is made when the card has closed, or at once when there is nothing to show. See ObjectUnlockGUI.
  void ShowObjectUnlockGUI(const Researchable* researchableRef, Callback callback = {}, float soundDelay = -1);
  void ShowObjectUnlockGUI(const InventoryItem& itemRef, Callback callback = {}, float soundDelay = -1);

  /// The screen of the breeding centre, which is made when it is first asked for.
  Ref<Object> ShowBreedingGUI();
  void ShowBreedingPenGUI();
  void HideBreedingPenGUI();
  Ref<Object> GetBreedingPenGUIRef() const { return breedingPenGUI; }

  // --- the toy box, whose drawer listens here

  Signal<> inventoryButtonPressed, inventoryPanelMustClose;
  Signal<const InventoryItem*> objectAddedToInventory;
  Signal<> newObjectAddedToInventory;
  void OnInventoryButtonPressed() { inventoryButtonPressed(); }
  void CloseInventoryPanel() { inventoryPanelMustClose(); }
  void OnObjectAddedToInventory(const InventoryItem* newItem);
  void OnNewObjectAddedToInventory() { newObjectAddedToInventory(); }
  void SetNewInventoryStatus(bool status) { Show(newInventoryIndicator, status); }
  void DisablePanelInventory();
  void EnablePanelInventory();

  // --- dens

  void OnEnterDenInterior();
  void OnExitDenInterior();
  void OnDenInteriorExitButtonPressed();

  // --- tutorial, goals, flora

  void SetPlayArrowVis(bool val) { ShowArrow("Play", val); }
  void SetPlacementArrowVis(bool val) { ShowArrow("Placement", val); }
  void SetStorageArrowVis(bool val) { ShowArrow("DogStorage", val); }
  void SetUtilitiesArrowVis(bool val) { ShowArrow("Utilities", val); }
  void SetIncubatorArrowVis(bool val) { ShowArrow("Incubator", val); }
  void SetFoodDispenserArrowVis(bool val) { ShowArrow("FoodDispenser", val); }
  void SetBreedingArrowVis(bool val) { ShowArrow("Breeding", val); }
  void SetStorageExitArrowVis(bool val);
  void DisableAllTutorialArrows();
  void ShowTutorialTip(const std::string& term);
  void HideTutorialTip() { Show(tutorialTipsObject, false); }
  void SetUnclaimedGoalsStatus(bool status) { Show(unclaimedGoalIndicator, status); }
  void SetNewFloraStatus(bool status) { Show(newFloraIndicator, status); }
  /// Its pop-up waits for those before it, and until no screen is open.
  void OnGoalComplete(const std::string& completedGoalName);

  // --- buttons

  void OnInstantPenEditButtonPressed();
  void OnDiyPanMode() { SetFingerMode(true, false); }
  void OnDiyRTMode() { SetFingerMode(false, true); }
  void OnDiyPlayMode() { SetFingerMode(false, false); }

  void OnSceneTransitionFinished() override;
  void Initialize() override;
  void UpdateFunctionality() override;

  Template pauseMenuGUIBlueprint, genericChoicePopup, breedingChooserGUI;
  Template goalsGUIBlueprint, dogStorageGUIBlueprint, dogBreedingSelectionGUIBlueprint, fieldGuideGUIBlueprint;
  Ref<CanvasGroup> fader;  // of all that is on it
  Ref<Object> mainCanvas, modeButtons, mainDock, breedingDock, breedingPenGUI;
  Ref<Object> playModeGUI, buildModeGUI, placementModeGUI, denInteriorGUI, tutorialTipsObject;
  Ref<Object> panelInventoryButton, newInventoryIndicator, unclaimedGoalIndicator, newFloraIndicator;
  FIELDS(pauseMenuGUIBlueprint, genericChoicePopup, breedingChooserGUI, goalsGUIBlueprint, dogStorageGUIBlueprint,
         dogBreedingSelectionGUIBlueprint, fieldGuideGUIBlueprint, fader, mainCanvas, modeButtons, mainDock,
         breedingDock, breedingPenGUI, playModeGUI, buildModeGUI, placementModeGUI, denInteriorGUI, tutorialTipsObject,
         panelInventoryButton, newInventoryIndicator, unclaimedGoalIndicator, newFloraIndicator, GUIInteractiveStatus,
         currentGUIMode)
  CALLS(ShowGoalsGUI, ShowDogStorageGUI, ShowDogBreedingSelectionGUI, ShowFieldGuideGUI, ShowPauseMenu,
        OnInventoryButtonPressed, OnDenInteriorExitButtonPressed, OnDiyPanMode, OnDiyRTMode, OnDiyPlayMode)

 private:
  struct OwnScreen {
    const Template& blueprint;
    LockReason reason;
    const char* alreadyThere;  // for the log
    Ref<Object> shown = {};
  };
  static constexpr const char* reusedScreen = "已检测到已生成，直接使用略过重复生成";

  static void Show(Ref<Object> part, bool isShown) {
    if (part) part->Activate(isShown);
  }
  void EnterMode(GUIMode mode);
  void ShowModeGUI(std::optional<GUIMode> mode);
  void ShowDock(bool ofBreedingCenter);
  void ShowArrow(const std::string& name, bool isShown);
  void SetFingerMode(bool pans, bool turns);
  void Open(OwnScreen& screen);
  void Close(OwnScreen& screen);
  void CloseEverything();
  void LeaveSubModes();
  void FadeBehindScreens();
  void SelectDogsByKeys();
  void ShowNextGoal();

  LockSet bgLocks, guiInteractivityLocks;
  std::optional<uint64_t> lastUnlockFrame;
  LockReason currentPopupLock = LockReason::NONE;
  PopupStompRequest currentStompRequest;
  bool isHome = true, playModeGUILocked = false;
  OwnScreen goals{goalsGUIBlueprint, LockReason::DOG_GOALS_GUI, "已检测到已生成，销毁重新生成"};
  OwnScreen storage{dogStorageGUIBlueprint, LockReason::DOG_STORAGE_GUI, reusedScreen};
  OwnScreen breedingSelection{dogBreedingSelectionGUIBlueprint, LockReason::DOG_BREEDING_SELECTION_GUI, reusedScreen};
  OwnScreen fieldGuide{fieldGuideGUIBlueprint, LockReason::FLORA_GUI, reusedScreen};
  Ref<Object> breedingGUI, quitQuestion;
  std::deque<std::string> completedGoalsQueue;
  Ref<GoalCompletePopup> goalCompletePopupRef;
};
