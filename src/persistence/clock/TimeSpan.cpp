/*
 * Does the arithmetic of the game calendar: sums, differences, totals, order and date ranges.
 * Adding works field by field and then carries upwards, and subtracting adds the negated fields.
 * The order compares from years down to seconds, so it suits times that have been resolved.
 */
#include "persistence/clock/TimeSpan.h"

#include <cmath>
#include <tuple>

/// Moves whole turns into the next field, and leaves `first` or more behind.
static void Carry(int& from, int turn, int first, int& to) {
  // With a turn of 30 and a first of 1, day 30 stays, while day 31 becomes day 1 and adds a month.
  if (from < first + turn) return;
  to += (from - first) / turn;
  from = (from - first) % turn + first;
}

void TimeSpan::ResolveTime() {
  if (seconds >= SECONDS_PER_MINUTE) {
    // Divided as a double, since a float quotient just below a whole number could round up and add
    // a minute that fmod does not take off.
    minutes += int(double(seconds) / SECONDS_PER_MINUTE);
    seconds = std::fmod(seconds, float(SECONDS_PER_MINUTE));
  }
  Carry(minutes, MINUTES_PER_HOUR, 0, hours);
  Carry(hours, HOURS_PER_DAY, 0, days);
  Carry(days, DAYS_PER_MONTH, 1, months);
  Carry(months, MONTHS_PER_YEAR, 1, years);
}

float TimeSpan::GetTotalSeconds() const {
  const float allDays = float(days) + DAYS_PER_MONTH * (float(months) + MONTHS_PER_YEAR * float(years));
  return seconds + SECONDS_PER_MINUTE * (float(minutes) + MINUTES_PER_HOUR * (float(hours) + HOURS_PER_DAY * allDays));
}

// A fraction from 0 to 1 for a resolved time: 18:00 gives 0.75.
float TimeSpan::GetPercentageOfDay() const {
  return ((seconds / SECONDS_PER_MINUTE + float(minutes)) / MINUTES_PER_HOUR + float(hours)) / HOURS_PER_DAY;
}

TimeSpan TimeSpan::operator+(const TimeSpan& other) const {
  TimeSpan sum{seconds + other.seconds, minutes + other.minutes, hours + other.hours,
               days + other.days,       months + other.months,   years + other.years};
  sum.ResolveTime();
  return sum;
}

TimeSpan TimeSpan::operator-(const TimeSpan& other) const {
  // Nothing is borrowed: 1:10 less 0:50 leaves 1 hour and -40 minutes, which GetTotalSeconds still
  // adds up to 1200.
  return *this + TimeSpan{-other.seconds, -other.minutes, -other.hours, -other.days, -other.months, -other.years};
}

std::partial_ordering TimeSpan::operator<=>(const TimeSpan& other) const {
  const auto Ranked = [](const TimeSpan& t) {
    return std::tuple(t.years, t.months, t.days, t.hours, t.minutes, t.seconds);
  };
  return Ranked(*this) <=> Ranked(other);
}

/// Whether a time lies before a date (`side` -1) or after it (1).
static bool IsBeyond(const TimeSpan& time, const Date& date, int side) {
  const auto Passes = [side](int value, int bound) { return bound != 0 && (value - bound) * side > 0; };
  const auto Matches = [](int value, int bound) { return bound == 0 || value == bound; };
  if (date.forever) return false;
  return Passes(time.years, date.year) || (Passes(time.months, date.month) && Matches(time.years, date.year)) ||
         (Passes(time.days, date.day) && Matches(time.months, date.month));
}

bool DateRange::Holds(const TimeSpan& time) const {
  // Both the first and the last day belong to the range.
  return !IsBeyond(time, startDate, -1) && !IsBeyond(time, endDate, 1);
}
