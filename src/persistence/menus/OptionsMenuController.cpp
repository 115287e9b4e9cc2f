/*
 * Links three sliders to the stored settings. Show is the common step: it rounds the slider to
 * whole percents, writes the percentage into the row and returns the value to apply. Dragging a
 * volume applies it without saving, while letting go or closing the panel saves.
 */
#include "persistence/menus/OptionsMenuController.h"

#include "engine/canvas/Slider.h"
#include "persistence/settings/GameSettings.h"
#include "presentation/kit/KitPiece.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(OptionsMenuController)

void OptionsMenuController::Enabled() {
  const bool isInTutorial = TutorialController::IsTutorialActive();
  gameplaySettingsButton->isUsable = !isInTutorial;
  gameplaySettingsDisabledIndicator->Activate(isInTutorial);
  gameplaySettingsButton->object->Activate(!fromMainMenu);
  LoadSettings();
}

void OptionsMenuController::Disabled() {
  if (!cameraSensitivity.slider) return;  // it goes with its menu
  // A slider still held when the panel closes has not reported its final value, so all three are
  // stored here.
  OnCameraSensitivityValueFinalized();
  OnMusicVolumeFinalized();
  OnSFXVolumeFinalized();
}

void OptionsMenuController::LoadSettings() {
  cameraSensitivity.slider->SetSilently(GameSettings::GetStoredCameraSensitivity());
  sfxVolume.slider->SetSilently(GameSettings::GetStoredSFXVolume());
  musicVolume.slider->SetSilently(GameSettings::GetStoredMusicVolume());
  for (const Setting* setting : {&cameraSensitivity, &sfxVolume, &musicVolume}) Show(*setting);
}

float OptionsMenuController::Show(const Setting& setting) {
  // A slider at 0.456 gives 46, is shown as "46%" and answers 0.46.
  const float percent = std::nearbyint(setting.slider->Value() * 100);
  setting.slider->SetSilently(percent / 100);
  setting.row->value = std::to_string(int(percent)) + "%";
  return percent / 100;
}

void OptionsMenuController::OnCameraSensitivityValueFinalized() {
  GameSettings::ApplyCameraSensitivity(Show(cameraSensitivity), true);
}

void OptionsMenuController::ApplySFXVolume(bool save) {
  GameSettings::ApplySFXVolume(object->world, Show(sfxVolume), save);
}

void OptionsMenuController::ApplyMusicVolume(bool save) {
  GameSettings::ApplyMusicVolume(object->world, Show(musicVolume), save);
}

void OptionsMenuController::OnRestoreDefaultsButtonPressed() {
  GameSettings::RestoreDefaultSettings(object->world);
  // The sliders keep the old values until they are read anew.
  LoadSettings();
}
