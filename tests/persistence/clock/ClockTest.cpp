/*
 * Checks calendar sums, timed triggers and pausing. The clock is driven by hand in steps of a
 * tenth of a second, so the tests do not depend on real time.
 */
#include <gmock/gmock.h>

#include "persistence/clock/GlobalClock.h"
#include "persistence/clock/PauseController.h"
#include "persistence/records/SaveFile.h"
#include "progression/goals/GoalsController.h"

TEST(Calendar, CarriesButNeverBorrows) {
  // A month holds 30 days and a year 12 months, and both may stand full: only day 31 becomes day 1
  // of the next month. Negative seconds stay as they are: 5 - 58 gives -53 and the minute is kept.
  const struct {
    TimeSpan from, more, sum;
  } cases[] = {{{}, {.days = 31}, {.days = 1, .months = 1}},
               {{.days = 30, .months = 12}, {.days = 1}, {.days = 1, .months = 1, .years = 1}},
               {{.hours = 23, .days = 5}, {.hours = 25}, {.days = 7}},
               {{.seconds = 5, .minutes = 1}, {.seconds = -58}, {.seconds = -53, .minutes = 1}}};
  for (const auto& each : cases) EXPECT_EQ(each.from + each.more, each.sum);

  const SaveableDateTime huge{.seconds = 1e30f}, large{.seconds = 7200};
  EXPECT_EQ(GlobalClock::GetTimespanFromSaveableDateTime(&huge), TimeSpan());
  EXPECT_EQ(GlobalClock::GetTimespanFromSaveableDateTime(&large), TimeSpan{.hours = 2});
}

TEST(Calendar, TriggersComeInOrderAndHoursAreReported) {
  World world;
  const auto clock = world.Make("Clock")->Add<GlobalClock>();
  clock->SetCurrentTimespan({.seconds = 59, .minutes = 59, .hours = 2});
  std::string order;
  // Registered out of order; a and b are due together and keep their order, while x lies beyond
  // the three seconds that pass.
  for (const auto& [seconds, mark] : {std::pair(2.f, 'c'), {1.f, 'a'}, {1.f, 'b'}, {9.f, 'x'}})
    clock->RegisterTimeTrigger({.seconds = seconds}, [&order, mark = mark] { order += mark; });
  for (int i = 0; i < 30; ++i) world.Tick(0.1f);
  EXPECT_EQ(order, "abc");
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::HOURS_PLAYED), 3);
}

TEST(Pause, EachReasonCountsOnce) {
  World world;
  const auto pause = world.Make("Clock")->Add<PauseController>();
  pause->RequestPause(LockReason::PAUSE_MENU);
  pause->RequestPause(LockReason::PAUSE_MENU);
  // This reason never asked for a pause, so the game must stay paused.
  pause->RequestUnpause(LockReason::TUTORIAL);
  EXPECT_TRUE(pause->IsPaused());
  pause->RequestUnpause(LockReason::PAUSE_MENU);
  EXPECT_FALSE(pause->IsPaused());
}
