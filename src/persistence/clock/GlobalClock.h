#pragma once
#include "core/registry/Global.h"
#include "engine/scene/World.h"

/// A length of game time. Months have 30 days.
struct TimeSpan {
  float seconds = 0;
  int minutes = 0, hours = 0, days = 0, months = 0, years = 0;
};

/// The time in the game. It does not run by itself yet.
class GlobalClock : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::GLOBAL_CLOCK;

  TimeSpan now;
  void AddTimespan(TimeSpan more);
};
