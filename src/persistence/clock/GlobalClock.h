#pragma once
#include "core/registry/Global.h"
#include "engine/scene/World.h"
#include "persistence/clock/TimeSpan.h"

struct SaveableDateTime;

/// The calendar of a saved game. It runs in real seconds, also while the game is paused.
class GlobalClock : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::GLOBAL_CLOCK;

  static TimeSpan GetStartingTimespan() { return {}; }
  TimeSpan GetCurrentTimespan() const { return currentTimespan; }
  void SetCurrentTimespan(const TimeSpan& time) { lastFrameTimespan = std::exchange(currentTimespan, time); }
  void AddTimespan(const TimeSpan& more) { SetCurrentTimespan(currentTimespan + more); }
  void SetInGameTimeEnabled(bool enabled) { inGameTimeEnabled = enabled; }

  int GetSecond() const { return int(std::nearbyint(currentTimespan.seconds)); }
  int GetMinute() const { return currentTimespan.minutes; }
  int GetHour() const { return currentTimespan.hours; }
  int GetDay() const { return currentTimespan.days; }
  int GetMonth() const { return currentTimespan.months; }
  int GetYear() const { return currentTimespan.years; }
  bool CurrentDateWithinDateRange(const DateRange& range) const { return range.Holds(currentTimespan); }

  float GetGameSecondsSinceTimespan(const TimeSpan& span) const { return (currentTimespan - span).GetTotalSeconds(); }
  float GetGameSecondsSinceLastFrame() const { return GetGameSecondsSinceTimespan(lastFrameTimespan); }
  float GetGameTimeDeltaTime() const { return FrameSeconds() * TimeSpan::standardTimescale; }
  float GetRealWorldTimeDeltaTime() const { return object->world.clock.realFrame; }

  /// Triggers that fall due together are called in the order in which they were registered.
  using TimeTriggerCallback = Callback;
  void RegisterTimeTrigger(const TimeSpan& timeFromNow, TimeTriggerCallback callback);

  SaveableDateTime GetSavedDateTime() const;
  void LoadSavedDateTime(const SaveableDateTime* record);
  /// The starting time for no record, and for one that no clock can have written.
  static TimeSpan GetTimespanFromSaveableDateTime(const SaveableDateTime* record);

  void EachFrame() override;

 private:
  struct TimeTrigger {
    TimeSpan triggerTime;
    TimeTriggerCallback callback;
  };
  void CheckTriggers();

  TimeSpan currentTimespan = GetStartingTimespan(), lastFrameTimespan = GetStartingTimespan();
  bool inGameTimeEnabled = true;
  std::vector<TimeTrigger> triggerList;  // earliest first
};
