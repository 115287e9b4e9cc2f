#pragma once
#include "persistence/clock/developer/DayCycle.h"

class KitPiece;
class TextLabel;

/// Shows the time of day, in words and on a dial, with the buttons that skip to the next part of the day.
class TimeDisplay : public Component {
 public:
  /// "1:30 PM"
  static std::string GetFormattedHourAndMinute(int hour, int minute);

  void Created() override;
  void EachFrame() override;

 private:
  void OnEntered(ClockState state);

  Ref<DayCycle> cycle;
  Ref<Object> timeCircle;
  Ref<TextLabel> timeText;
  Ref<Object> buttons, nightButton, morningButton;
  FIELDS(cycle, timeCircle, timeText, buttons, nightButton, morningButton)
};
