/*
 * Lets buttons, keys and the callbacks of saves steer one state variable, which decides what the
 * pause menu shows. Handlers that open a page pass its state straight to Enter; those that save or
 * leave do work of their own in the source file.
 */
#pragma once
#include "engine/scene/Object.h"

class GameplayOptionsMenuController;
class KitPiece;
class ModalScreen;
class SaveBox;

/// The menu that pauses the game: save, options, title, quit. One page of it shows at a time, and Escape or P leads
/// back a page.
class PauseMenuGUIController : public Component {
 public:
  // Saving and SavingOptions are waits, not pages of their own. In them and in both prompts Escape
  // and P do nothing.
  enum class State { Main, Options, GameplayOptions, SavingOptions, Language, Saving, MainMenuPrompt, QuitPrompt };

  void CloseGUI();
  void ShowMain() { Enter(State::Main); }
  void OnSaveButtonPressed();
  void OnOptionsButtonPressed() { Enter(State::Options); }
  void OnGameplayOptionsButtonPressed() { Enter(State::GameplayOptions); }
  void OnCloseGameplayOptionsButtonPressed();
  void OnLanguageButtonPressed() { Enter(State::Language); }
  void OnExitToMainMenuButtonPressed() { Enter(State::MainMenuPrompt); }
  void OnConfirmMainMenuButtonPressed();
  void OnQuitButtonPressed() { Enter(State::QuitPrompt); }
  void OnConfirmQuitButtonPressed();
  CALLS(CloseGUI, ShowMain, OnSaveButtonPressed, OnOptionsButtonPressed, OnGameplayOptionsButtonPressed,
        OnCloseGameplayOptionsButtonPressed, OnLanguageButtonPressed, OnExitToMainMenuButtonPressed,
        OnConfirmMainMenuButtonPressed, OnQuitButtonPressed, OnConfirmQuitButtonPressed)

  static constexpr int order = -50;  // P is its own before the HUD asks for it
  void Created() override;
  void Begin() override;
  void EachFrame() override;
  void Removed() override;

 private:
  void Enter(State newState);
  void SetUpSaveButton();
  void GoBack();
  void OnSaveGameplaySettingsFinished(bool result);

  State state = State::Main;
  Ref<Object> mainPanel, optionsMenuPanel, languageMenuPanel, quitPrompt, mainMenuPrompt;
  // Held as its controller, since closing this page runs its SaveOnClose; Enter reaches the panel
  // through its object.
  Ref<GameplayOptionsMenuController> gameplayOptionsMenuPanel;
  Ref<ModalScreen> modal;
  Ref<SaveBox> saveHolder;
  Ref<KitPiece> saveGameButton;
  // They replace the term of the save button during the tutorial and in breeding mode.
  std::string saveButtonTextDisabled, saveButtonTextBreedingDisabled;  // terms
  FIELDS(state, mainPanel, optionsMenuPanel, languageMenuPanel, quitPrompt, mainMenuPrompt, gameplayOptionsMenuPanel,
         saveHolder, saveGameButton, saveButtonTextDisabled, saveButtonTextBreedingDisabled, modal)
};
