/*
 * Runs the HUD: sets up its parts for the home or the breeding centre, switches panels with the
 * mode, and does the work of each frame. Mode changes go through EnterMode, which stores the mode,
 * shows its panel and then tells listeners and the tutorial. Finished goals arrive by signal, wait
 * in a queue and are shown one by one when the HUD is interactive. Parts are switched through
 * Show, which skips those the layout doesn't have.
 */
#include "player/hud/GUIManagerPens.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/hud/GoalCompletePopup.h"
#include "player/petting/DogPettingController.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/InchwormBounce.h"
#include "presentation/terms/TermText.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(GUIManagerPens)

void GUIManagerPens::Initialize() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  // A scene without a SceneManagerBase counts as the home.
  isHome = !scene || scene->currentGameMode == GameMode::HOME;
  goalCompletePopupRef = object->GetBelow<GoalCompletePopup>(Include::All);
  DisableAllTutorialArrows();
  for (const Ref<Object>& part : {tutorialTipsObject, denInteriorGUI, breedingPenGUI}) Show(part, false);
  ShowDock(!isHome);
  Show(modeButtons, isHome);
  EnableActiveGUI();
  GUIManagerBase::Initialize();
  GoalsController::goalCompleted.Listen(
      this, [this](const GoalObject& goal) { OnGoalComplete(TextOfTerm(goal.localizedName.c_str())); });
  GoalsController::unclaimedGoalsChanged.Listen(this, [this](bool status) { SetUnclaimedGoalsStatus(status); });
  // The signal reports changes from now on, so the present state has to be read once by hand.
  SetUnclaimedGoalsStatus(GoalsController::HasUnclaimedGoals());
}

void GUIManagerPens::OnSceneTransitionFinished() {
  // Releases just the transition's lock; the HUD remains unusable if something else holds one.
  SetGUIInteractiveStatus(true, LockReason::SCENE_TRANSITION);
}

void GUIManagerPens::UpdateFunctionality() {
  FadeBehindScreens();
  AskBeforeQuitting();
  // Fading and the quit question work in all modes; dog keys and waiting goals are for PLAY alone.
  if (currentGUIMode != GUIMode::PLAY) return;
  if (!bgLocks.IsLocked()) SelectDogsByKeys();
  ShowNextGoal();
}

/// What cannot be used is not to be seen through the veil either.
void GUIManagerPens::FadeBehindScreens() {
  static constexpr float seconds = 0.2f;
  if (!fader) return;
  // A background lock taken without blur doesn't fade the HUD unless a ModalScreen is open as
  // well.
  const bool isBehind = ModalScreen::IsAnyOpen() || (bgLocks.IsLocked() && IsBlurActive());
  // A full fade takes 0.2 s: at 1/60 s the step is about 0.083, so some 12 frames. When the
  // direction flips midway, it carries on from the present opacity.
  const float step = object->world.clock.realFrame / seconds;
  fader->opacity = std::clamp(fader->opacity + (isBehind ? -step : step), 0.f, 1.f);
}

void GUIManagerPens::SelectDogsByKeys() {
  const Input& input = object->world.Get<Input>();
  const auto dogs = GlobalIfAny<DogRegistration>();
  // If both keys come in the same frame, Digit1 wins.
  if (dogs && input.WasCommanded(Key::Digit1)) dogs->SelectNextDog();
  else if (dogs && input.WasCommanded(Key::Digit2)) dogs->SelectPreviousDog();
}

// --- modes

void GUIManagerPens::EnterMode(GUIMode mode) {
  currentGUIMode = mode;
  // Petting belongs to PLAY, so entering another mode ends it.
  if (const auto petting = mode != GUIMode::PLAY ? GlobalIfAny<DogPettingController>() : nullptr)
    petting->SetPettingMode(false);
  // At home this brings the mode buttons back on a mode change, even after HideModeButtons.
  Show(modeButtons, isHome);
  ShowModeGUI(mode);
  // Listeners run after the mode and panels are set, so they can read the new state.
  modeEntered(mode);
  if (!TutorialController::IsTutorialActive()) return;
  if (mode == GUIMode::PLAY) TutorialController::OnEnterStandardMode();
  if (mode == GUIMode::PLACEMENT) TutorialController::OnEnterPlacementMode();
}

// Shows at most one panel. An empty mode equals none of the three, so all are hidden; OBJECT_INFO
// has the same effect, as it has no panel here.
void GUIManagerPens::ShowModeGUI(std::optional<GUIMode> mode) {
  Show(playModeGUI, mode == GUIMode::PLAY && !playModeGUILocked);
  Show(buildModeGUI, mode == GUIMode::CONSTRUCT);
  Show(placementModeGUI, mode == GUIMode::PLACEMENT);
}

void GUIManagerPens::LockPlayModeGUI() {
  // ShowModeGUI and ShowPlayModeGUI both test this flag, so later mode changes can't bring the
  // panel back.
  playModeGUILocked = true;
  HidePlayModeGUI();
}

void GUIManagerPens::ShowDock(bool ofBreedingCenter) {
  Show(mainDock, !ofBreedingCenter);
  Show(breedingDock, ofBreedingCenter);
}

// Both flags are written together, so choosing panning ends turning and the reverse; two false
// values give plain play.
void GUIManagerPens::SetFingerMode(bool pans, bool turns) {
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  if (!flags) return;
  flags->CameraPanMode = pans;
  flags->CameraRotateMode = turns;
}

// --- the toy box, and dens, in which it is shut

void GUIManagerPens::OnObjectAddedToInventory(const InventoryItem* newItem) {
  if (const auto bounce = panelInventoryButton ? panelInventoryButton->Get<InchwormBounce>() : nullptr)
    if (bounce->IsActive()) bounce->RequestBounce();
  objectAddedToInventory(newItem);
}

void GUIManagerPens::DisablePanelInventory() {
  // The drawer is closed first, as shutting off the button alone would leave an open one usable.
  CloseInventoryPanel();
  if (panelInventoryButton) panelInventoryButton->Get<KitPiece>()->isUsable = false;
}

void GUIManagerPens::EnablePanelInventory() {
  if (panelInventoryButton) panelInventoryButton->Get<KitPiece>()->isUsable = true;
}

void GUIManagerPens::OnEnterDenInterior() {
  DisablePanelInventory();
  Show(denInteriorGUI, true);
}

void GUIManagerPens::OnExitDenInterior() {
  EnablePanelInventory();
  Show(denInteriorGUI, false);
}

void GUIManagerPens::OnDenInteriorExitButtonPressed() {
  if (const Ref<PenFocus> focus = PenFocus::Of(object->world)) focus->ClearDenFocus();
}

// --- tutorial and goals

/// An arrow is a child of what it points at, wherever on the HUD that is.
void GUIManagerPens::ShowArrow(const std::string& name, bool isShown) {
  Show(object->FindBelow("TutorialArrow" + name), isShown);
}

void GUIManagerPens::DisableAllTutorialArrows() {
  // These names must match those in the SetArrowVis methods and, after "TutorialArrow", the
  // objects in the layout. The storage screen's exit arrow isn't among them: it belongs to that
  // screen and is set through SetStorageExitArrowVis.
  for (const char* name : {"Play", "Placement", "DogStorage", "Utilities", "Incubator", "FoodDispenser", "Breeding"})
    ShowArrow(name, false);
}

void GUIManagerPens::ShowTutorialTip(const std::string& term) {
  if (!tutorialTipsObject) return;
  HideTutorialTip();  // so that it pops in anew
  // The text is set while the tip is hidden, so the old term doesn't flash up.
  tutorialTipsObject->GetBelow<TermText>(Include::All)->SetTerm(term);
  tutorialTipsObject->Activate();
}

void GUIManagerPens::OnGoalComplete(const std::string& completedGoalName) {
  completedGoalsQueue.push_back(completedGoalName);
  // Tries at once, in any mode. If the pop-up is busy or the HUD locked, UpdateFunctionality tries
  // again each frame in PLAY.
  ShowNextGoal();
}

void GUIManagerPens::ShowNextGoal() {
  // An entry leaves the queue only once it is shown, so goals completed behind a screen aren't
  // lost. Two finished together appear in order, the second after IsShowing turns false.
  if (completedGoalsQueue.empty() || !GUIInteractiveStatus) return;
  if (!goalCompletePopupRef || goalCompletePopupRef->IsShowing()) return;
  goalCompletePopupRef->Show(completedGoalsQueue.front());
  completedGoalsQueue.pop_front();
}
