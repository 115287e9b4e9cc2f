/*
 * Checks that midnight and noon show as 12, that minutes take two digits, and that hour 24 or
 * minute 60 gives "00".
 */
#include "persistence/clock/developer/TimeDisplay.h"

#include <gmock/gmock.h>

TEST(TimeDisplayTest, WritesTheTimeOnATwelveHourClock) {
  const std::tuple<int, int, const char*> cases[] = {{0, 0, "12:00 AM"},   {9, 5, "9:05 AM"}, {12, 0, "12:00 PM"},
                                                     {23, 59, "11:59 PM"}, {24, 0, "00"},     {1, 60, "00"}};
  for (const auto& [hour, minute, text] : cases) EXPECT_EQ(TimeDisplay::GetFormattedHourAndMinute(hour, minute), text);
}
