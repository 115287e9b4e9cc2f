#pragma once
#include "persistence/saving/SaveLoadManager.h"

class InputField;
class Toggle;

/// The panel with the options of the save slot. Each counts at once, and reaches the file when the panel is closed.
class GameplayOptionsMenuController : public Component {
 public:
  void OnToggled();
  /// What is no number of minutes changes nothing, and 0 is none either: it would kill all who are grown.
  void ApplyLifespan();
  void ResetLifespan();
  CALLS(OnToggled, ApplyLifespan, ResetLifespan)

  Routine SaveOnClose(SaveFinishedCallback callback);

  void Enabled() override { LoadSettings(); }

 private:
  struct Option {
    Ref<Toggle> toggle;
    bool& value;
  };
  std::array<Option, 4> Options() const;
  void LoadSettings();
  void ShowLifespan();

  Ref<Toggle> dogDeathToggle, passiveModeToggle, ghostAutoSpawnToggle, cappedGeneticsToggle;
  Ref<InputField> dogLifespanInputField;
  FIELDS(dogDeathToggle, passiveModeToggle, ghostAutoSpawnToggle, cappedGeneticsToggle, dogLifespanInputField)
};
