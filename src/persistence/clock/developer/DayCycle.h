#pragma once
#include <set>

#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class Cocoon;

enum class ClockState { WORK_HOURS, WORK_END, HOME_EVENING, HOME_NIGHT, HOME_MORNING, TRANSITIONING };

enum class TimeLockReason { NIGHT_EASE, DAY_EASE, WORK_EASE, TUTORIAL };

/// Ties the dogs' lives to the game clock: at night all of them pupate, ready or not, and in the morning all cocoons
/// hatch.
class DayCycle : public Component {
 public:
  static constexpr int workStartHour = 9, workEndHour = 17, homeEveningHour = 18;
  static constexpr int homeNightHourStart = 20, homeMorningHourStart = 7;

  static ClockState StateForHour(int hour);
  Signal<ClockState> entered;

  /// Only when no reason is left against it. While dogs pupate or hatch there is one.
  bool IsTimeAdvancementAllowed() const { return timeLocks.empty(); }
  void SetTimeAdvancementAllowed(bool isAllowed, TimeLockReason lockReason);

  Signal<> advancing;  // the player is about to skip some time
  void AdvanceToStartOfWorkDay() { Advance(workStartHour); }
  void AdvanceToEndOfWorkDay() { Advance(workEndHour); }
  void AdvanceToNightAtHome() { Advance(homeNightHourStart); }
  void AdvanceToDayAtHome();
  CALLS(AdvanceToStartOfWorkDay, AdvanceToEndOfWorkDay, AdvanceToNightAtHome, AdvanceToDayAtHome)

  void EachFrame() override;

 private:
  static void JumpTo(int hour, int daysLater = 0);
  void Advance(int hour, int daysLater = 0);
  Routine NightEase();
  Routine DayEase();
  Routine SubHatchRoutine(Ref<Cocoon> cocoon);

  ClockState currentClockState = ClockState::WORK_HOURS;
  FIELDS(currentClockState)

  Running currentNightEase, currentDayEase;
  std::set<TimeLockReason> timeLocks;
};
