#pragma once
#include "persistence/clock/developer/DayCycle.h"

class KitPiece;
class TextLabel;

/// Shows the time of day, in words and on a dial, with the buttons that skip to the next part of the day.
class TimeDisplay : public Component {
 public:
  /// "1:30 PM"
  static std::string GetFormattedHourAndMinute(int hour, int minute);

  /// An arrow points at the buttons until the player presses one. The callback is told.
  void RequestTutorialArrow(Callback callback);

  void Created() override;
  void EachFrame() override;

 private:
  void OnEntered(ClockState state);
  void CheckTutorialTimeAdvancementCallback();

  Ref<DayCycle> cycle;
  Ref<Object> timeCircle;
  Ref<TextLabel> timeText;
  Ref<Object> buttons, nightButton, morningButton;
  Ref<Object> tutorialArrowGraphic;
  FIELDS(cycle, timeCircle, timeText, buttons, nightButton, morningButton, tutorialArrowGraphic)

  Callback tutorialCallback;
};
