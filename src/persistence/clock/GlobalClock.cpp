#include "persistence/clock/GlobalClock.h"

COMPONENT(GlobalClock)

void GlobalClock::AddTimespan(TimeSpan more) {
  now = {now.seconds + more.seconds, now.minutes + more.minutes, now.hours + more.hours,
         now.days + more.days,       now.months + more.months,   now.years + more.years};
  const auto Carry = [](int& from, int size, int& to) {
    to += from / size;
    from %= size;
  };
  now.minutes += int(now.seconds / 60);
  now.seconds = std::fmod(now.seconds, 60.f);
  Carry(now.minutes, 60, now.hours);
  Carry(now.hours, 24, now.days);
  Carry(now.days, 30, now.months);
  Carry(now.months, 12, now.years);
}
