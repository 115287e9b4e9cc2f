/*
 * Turns the pages of the pause menu. The state field names the page, and Enter sets it together
 * with the panels, so the two can't drift apart. Buttons, Escape and P lead to Enter, to the
 * closing of the modal, or out of the game. Both kinds of save first enter a waiting state, in
 * which GoBack does nothing, and leave it from the callback of the save.
 */
#include "persistence/menus/PauseMenuGUIController.h"

#include "engine/input/Input.h"
#include "persistence/menus/GameplayOptionsMenuController.h"
#include "persistence/menus/SaveBox.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "port/AndroidAdLib.h"
#include "port/DiyMsg.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(PauseMenuGUIController)

void PauseMenuGUIController::Created() {
  modal->closeWanted.Listen(this, [this] { CloseGUI(); });
  modal->escapePressed.Listen(this, [this] { GoBack(); });
  // Removed gives this lock back under the same reason, so the two calls must stay a pair.
  object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::PAUSE_MENU);
  SetUpSaveButton();
}

void PauseMenuGUIController::Begin() {
  AndroidAdLib::OnScreenOpened();  // only now, so that a video lies over the menu and gets Escape first
}

void PauseMenuGUIController::Removed() {
  object->world.Get<SFXOverlord>().UnlockInWorldSFX(LockReason::PAUSE_MENU);
}

void PauseMenuGUIController::CloseGUI() {
  modal->Close();
}

void PauseMenuGUIController::SetUpSaveButton() {
  // The tutorial is asked first, so its text wins when both cases hold.
  if (TutorialController::IsTutorialActive()) saveGameButton->term = saveButtonTextDisabled;
  else if (SceneManagerBase::CurrentMode() == GameMode::BREEDING) saveGameButton->term = saveButtonTextBreedingDisabled;
  else return;
  saveGameButton->isUsable = false;
}

void PauseMenuGUIController::Enter(State newState) {
  state = newState;
  // Saving keeps the main page on, as SavingOptions keeps the gameplay options, so the page stays
  // in view during the wait.
  mainPanel->Activate(state == State::Main || state == State::Saving);
  optionsMenuPanel->Activate(state == State::Options);
  gameplayOptionsMenuPanel->object->Activate(state == State::GameplayOptions || state == State::SavingOptions);
  languageMenuPanel->Activate(state == State::Language);
  mainMenuPrompt->Activate(state == State::MainMenuPrompt);
  quitPrompt->Activate(state == State::QuitPrompt);
}

void PauseMenuGUIController::EachFrame() {
  if (object->world.Get<Input>().TakePress(Key::P)) GoBack();
}

void PauseMenuGUIController::GoBack() {
  switch (state) {
    case State::Main: return CloseGUI();
    case State::Options: return Enter(State::Main);
    // Leaving by key saves the settings just as the button does.
    case State::GameplayOptions: return OnCloseGameplayOptionsButtonPressed();
    case State::Language: return Enter(State::Options);
    default: return;  // a save is waited for, a question answered
  }
}

void PauseMenuGUIController::OnSaveButtonPressed() {
  if (state != State::Main || !saveGameButton->isUsable) return;
  // Entered before the save starts, so a second press fails the test above and starts no second
  // save.
  Enter(State::Saving);
  saveHolder->Save([this] { Enter(State::Main); });
}

void PauseMenuGUIController::OnCloseGameplayOptionsButtonPressed() {
  if (state != State::GameplayOptions) return;
  Enter(State::SavingOptions);
  // The menu may be gone when the save ends; the Ref then tests false and the result is dropped.
  gameplayOptionsMenuPanel->Run(gameplayOptionsMenuPanel->SaveOnClose([menu = Ref(this)](bool result) {
    if (menu) menu->OnSaveGameplaySettingsFinished(result);
  }));
}

void PauseMenuGUIController::OnSaveGameplaySettingsFinished(bool result) {
  Enter(State::Options);
  if (!result) DiyMsg::ShowDiyMsg(object->world, TextOfTerm("GUI/GUI_OPTIONS_SAVEFAILED"), false);
}

void PauseMenuGUIController::OnConfirmMainMenuButtonPressed() {
  object->Remove();
  Global<SceneManagerBase>()->GoToTitle();
}

void PauseMenuGUIController::OnConfirmQuitButtonPressed() {
  object->world.Get<Input>().Add({InputEvent::Kind::Quit});
}
