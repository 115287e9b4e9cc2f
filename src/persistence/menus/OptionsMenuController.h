#pragma once
#include "engine/scene/Template.h"

class KitPiece;
class Slider;

/// The panel with the sliders. A volume follows its slider at once; all values are stored when the slider is let go.
class OptionsMenuController : public Component {
 public:
  void OnCameraSensitivityValueUpdated() { Show(cameraSensitivity); }
  void OnCameraSensitivityValueFinalized();
  void OnSFXVolumeUpdated() { ApplySFXVolume(false); }
  void OnSFXVolumeFinalized() { ApplySFXVolume(true); }
  void OnMusicVolumeUpdated() { ApplyMusicVolume(false); }
  void OnMusicVolumeFinalized() { ApplyMusicVolume(true); }
  void OnRestoreDefaultsButtonPressed();
  CALLS(OnCameraSensitivityValueUpdated, OnCameraSensitivityValueFinalized, OnSFXVolumeUpdated, OnSFXVolumeFinalized,
        OnMusicVolumeUpdated, OnMusicVolumeFinalized, OnRestoreDefaultsButtonPressed)

  void Enabled() override;
  void Disabled() override;

 private:
  struct Setting {
    Ref<Slider> slider;
    Ref<KitPiece> row;  // its value is the percentage
    FIELDS(slider, row)
  };
  /// Answers the slider's value in whole percents, as it is shown.
  static float Show(const Setting& setting);
  void LoadSettings();
  void ApplySFXVolume(bool save);
  void ApplyMusicVolume(bool save);

  Setting cameraSensitivity, sfxVolume, musicVolume;
  Ref<KitPiece> gameplaySettingsButton;
  Ref<Object> gameplaySettingsDisabledIndicator;
  bool fromMainMenu = false;  // where no slot is being played
  FIELDS(cameraSensitivity, sfxVolume, musicVolume, gameplaySettingsButton, gameplaySettingsDisabledIndicator,
         fromMainMenu)
};
