/*
 * Checks how locks on the background, popups and goal messages give way to each other: screens
 * lock by reason, a popup may push a screen aside, and goals queue until nothing covers them.
 */
#include "persistence/clock/PauseController.h"
#include "player/PlayedHome.h"
#include "player/hud/GoalCompletePopup.h"
#include "player/petting/DogPettingController.h"

using Hud = PlayedHome;

TEST_F(Hud, IsLockedUntilTheLastScreenHasClosedAndTheFirstDecidesTheBlur) {
  hud->DisableBG(LockReason::EGG_HATCH, false, false);
  hud->DisableBG(LockReason::SEED_GUI);
  // The same reason twice counts as one lock, for a single EnableBG frees it below.
  hud->DisableBG(LockReason::SEED_GUI);
  EXPECT_FALSE(hud->IsBlurActive());
  EXPECT_TRUE(PauseController::IsGamePaused());
  Global<DogPettingController>()->SetPettingMode(true);
  EXPECT_FALSE(Global<DogPettingController>()->InPettingMode());
  hud->EnableBG(LockReason::SEED_GUI);
  // The game runs again although the egg still locks the controls, so pausing and locking end
  // separately.
  EXPECT_FALSE(PauseController::IsGamePaused() || hud->GUIInteractiveStatus || hand->DragEnabled());
  hud->EnableBG(LockReason::EGG_HATCH);
  EXPECT_TRUE(hud->GUIInteractiveStatus && hand->DragEnabled() && focus->IsInputAllowed());
}

TEST_F(Hud, APopupStompsAScreenAndGoalsWaitTheirTurn) {
  const auto popup = world.FindComponent<GoalCompletePopup>();
  hud->ShowDogStorageGUI();
  hud->OnGoalComplete("First");
  hud->OnGoalComplete("Second");
  Wait(0.5f);
  EXPECT_TRUE(hud->IsBlurActive());
  EXPECT_FALSE(popup->IsShowing());

  hud->RegisterNewPopup(LockReason::SEED_GUI, true);
  EXPECT_FALSE(hud->IsBGLocked());
  // Clears the popup although the reason given is not the one it was registered with.
  hud->ClearPopupRegistration(LockReason::GUT_GUI);
  EXPECT_FALSE(hud->IsPopupLockActive());
  Wait(1);
  EXPECT_EQ(popup->goalNameText->text, "First");
  Wait(3.5f);
  EXPECT_EQ(popup->goalNameText->text, "Second");
}
