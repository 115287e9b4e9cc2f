#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class Cocoon;

enum class ClockState { WORK_HOURS, WORK_END, HOME_EVENING, HOME_NIGHT, HOME_MORNING, TRANSITIONING };

/// Ties the dogs' lives to the game clock: at night all of them pupate, ready or not, and in the morning all cocoons
/// hatch.
class DayCycle : public Component {
 public:
  static constexpr int workStartHour = 9, workEndHour = 17, homeEveningHour = 18;
  static constexpr int homeNightHourStart = 20, homeMorningHourStart = 7;

  static ClockState StateForHour(int hour);
  Signal<ClockState> entered;

  /// Not while dogs pupate or hatch.
  bool IsTimeAdvancementAllowed() const { return !currentNightEase && !currentDayEase; }
  void AdvanceToStartOfWorkDay() { JumpTo(workStartHour); }
  void AdvanceToEndOfWorkDay() { JumpTo(workEndHour); }
  void AdvanceToNightAtHome() { JumpTo(homeNightHourStart); }
  void AdvanceToDayAtHome();
  CALLS(AdvanceToStartOfWorkDay, AdvanceToEndOfWorkDay, AdvanceToNightAtHome, AdvanceToDayAtHome)

  void EachFrame() override;

 private:
  static void JumpTo(int hour, int daysLater = 0);
  Routine NightEase();
  Routine DayEase();
  Routine SubHatchRoutine(Ref<Cocoon> cocoon);

  ClockState currentClockState = ClockState::WORK_HOURS;
  FIELDS(currentClockState)

  Running currentNightEase, currentDayEase;
};
