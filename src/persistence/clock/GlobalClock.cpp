/*
 * Moves the game's calendar on by real time and calls back whoever asked for a moment in it. Each
 * frame adds the real frame time, reports a newly reached hour to the goals and then runs the
 * triggers that are due. Loading checks a record before it becomes the current time.
 */
#include "persistence/clock/GlobalClock.h"

#include "core/cheats/CheatEngine.h"
#include "persistence/records/SaveFile.h"
#include "progression/goals/GoalsController.h"

COMPONENT(GlobalClock)

void GlobalClock::EachFrame() {
  if (!inGameTimeEnabled || (CheatEngine::cheatRef && !CheatEngine::cheatRef->inGameTimeEnabled)) return;
  const int hoursBefore = int(currentTimespan.GetTotalHours());
  AddTimespan({.seconds = GetRealWorldTimeDeltaTime()});
  const int hours = int(currentTimespan.GetTotalHours());
  // The event carries the total of hours: passing from 1:59 to 2:00 on day 0 sends 2.
  if (hours > hoursBefore) GoalsController::SetGoalEvent(GoalCondition::HOURS_PLAYED, hours);
  CheckTriggers();
}

void GlobalClock::RegisterTimeTrigger(const TimeSpan& timeFromNow, TimeTriggerCallback callback) {
  const TimeSpan due = currentTimespan + timeFromNow;
  // Goes before the first trigger that is strictly later, so the list stays sorted and equal times
  // keep their order.
  const auto later = std::ranges::find_if(triggerList, [&](const TimeTrigger& t) { return t.triggerTime > due; });
  triggerList.insert(later, {due, std::move(callback)});
}

void GlobalClock::CheckTriggers() {
  const auto later =
      std::ranges::find_if(triggerList, [&](const TimeTrigger& t) { return t.triggerTime > currentTimespan; });
  const std::vector<TimeTrigger> due(triggerList.begin(), later);  // a callback may register another one
  triggerList.erase(triggerList.begin(), later);
  for (const TimeTrigger& trigger : due) trigger.callback();
}

SaveableDateTime GlobalClock::GetSavedDateTime() const {
  const TimeSpan& t = currentTimespan;
  return {t.seconds, t.minutes, t.hours, t.days, t.months, t.years};
}

void GlobalClock::LoadSavedDateTime(const SaveableDateTime* record) {
  // Both times are set, or the first difference to the last frame would span the whole loaded
  // game.
  currentTimespan = lastFrameTimespan = GetTimespanFromSaveableDateTime(record);
}

TimeSpan GlobalClock::GetTimespanFromSaveableDateTime(const SaveableDateTime* record) {
  if (!record) return GetStartingTimespan();
  static constexpr float longestYears = 1000;
  TimeSpan time{record->seconds, record->minutes, record->hours, record->days, record->months, record->years};
  const bool isNegative =
      time.seconds < 0 || std::min({time.minutes, time.hours, time.days, time.months, time.years}) < 0;
  // Written as a negated comparison so that NaN seconds, which pass the test for negatives, are
  // refused here.
  if (isNegative || !(time.GetTotalYears() <= longestYears)) {
    Log::Warning("The saved time makes no sense. The clock starts anew.");
    return GetStartingTimespan();
  }
  time.ResolveTime();
  return time;
}
