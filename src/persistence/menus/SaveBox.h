#pragma once
#include "engine/scene/Object.h"

class CanvasGroup;
class TextLabel;

/// What the player sees of a save that he has asked for: that it is under way, then how it went.
class SaveBox : public Component {
 public:
  /// Shows itself, saves everything and hides again.
  void Save(Callback done);

 private:
  Routine SaveRoutine(Callback done);
  void ShowText(Ref<TextLabel> shown);
  void ShowResult(bool saveResult);

  Ref<TextLabel> savingText, savingFailedText, savingCompleteText;
  Ref<CanvasGroup> fader;
  std::string saveGameSound = "game_saved";
  FIELDS(savingText, savingFailedText, savingCompleteText, fader, saveGameSound)
};
