#pragma once
#include <compare>

/// A moment or a length of game time, on a calendar of 30 days a month and 12 months a year. The calendar starts at day
/// 0 of month 0; after its first turn, days and months count from 1.
struct TimeSpan {
  static constexpr int SECONDS_PER_MINUTE = 60, MINUTES_PER_HOUR = 60, HOURS_PER_DAY = 24;
  static constexpr int DAYS_PER_MONTH = 30, MONTHS_PER_YEAR = 12;
  static constexpr float standardTimescale = 150;  // game seconds in a real one, for what runs by the game's day

  float seconds = 0;
  int minutes = 0, hours = 0, days = 0, months = 0, years = 0;

  /// Carries what is too much into the next field. It never borrows: negative fields stay.
  void ResolveTime();
  void AddTime(const TimeSpan& more) { *this = *this + more; }

  float GetTotalSeconds() const;
  float GetTotalMinutes() const { return GetTotalSeconds() / SECONDS_PER_MINUTE; }
  float GetTotalHours() const { return GetTotalSeconds() / (SECONDS_PER_MINUTE * MINUTES_PER_HOUR); }
  float GetTotalDays() const { return GetTotalHours() / HOURS_PER_DAY; }
  float GetTotalMonths() const { return GetTotalDays() / DAYS_PER_MONTH; }
  float GetTotalYears() const { return GetTotalMonths() / MONTHS_PER_YEAR; }
  float GetTotalRealWorldSeconds() const { return GetTotalSeconds() / standardTimescale; }
  float GetPercentageOfDay() const;

  TimeSpan operator+(const TimeSpan& other) const;
  TimeSpan operator-(const TimeSpan& other) const;
  bool operator==(const TimeSpan&) const = default;
  std::partial_ordering operator<=>(const TimeSpan& other) const;
};

/// A day of the calendar. A 0 matches any value.
struct Date {
  bool forever = false;
  int day = 1, month = 1, year = 0;
};

struct DateRange {
  Date startDate, endDate;

  bool Holds(const TimeSpan& time) const;
};
