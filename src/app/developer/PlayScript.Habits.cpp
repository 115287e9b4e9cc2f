// How a script lives in a home for hours: it does what it has the habit of doing, whenever that can be done.
#include <cstdio>
#include <utility>

#include "app/developer/PlayScript.h"
#include "engine/input/Input.h"

// Returns false for a command that is not about habits, so that the caller can go on with it. An
// "end" counts only while a habit is being read.
bool PlayScript::ReadHabits(const std::string& command, Words& words) {
  if (command == "habit") {
    const std::string name = words.Next();
    // Without a number the interval is 0, and the habit is due again at once.
    habits.push_back({name, words.Left() ? words.NextNumber() : 0});
    habitRead = &habits.back();
  } else if (command == "end" && habitRead) {
    habitRead = nullptr;
  } else if (command == "live") {
    const float seconds = words.NextNumber();
    const Condition isEnough = words.Left() ? ReadCondition(words, false) : nullptr;
    Add([=, this, end = std::optional<double>()]() mutable {
      // The time runs from the first turn of this step, not from when the script was read.
      if (!end) end = world.clock.realNow + seconds;
      // Ends only between deeds, so one under way is finished even when the time is up. The
      // condition gives an empty text once it is met, and otherwise what is still wanting, which
      // becomes the complaint.
      if (!deed && world.clock.realNow >= nextLook) {
        const std::string wanting = isEnough ? isEnough() : "";
        if (isEnough && wanting.empty()) return Then::AtOnce;
        if (world.clock.realNow >= *end) {
          if (isEnough) Complain(wanting);
          return Then::AtOnce;
        }
      }
      Live();
      return Then::Again;
    });
    Do([this] { TellHabits(); });
  } else {
    return false;
  }
  return true;
}

/// Does what is due of the present deed, or looks round for one.
void PlayScript::Live() {
  static constexpr double lookSeconds = 0.5;
  if (deed) {
    if (!GoOnWithDeed()) EndDeed();
    return;
  }
  if (world.clock.realNow < nextLook) return;
  nextLook = world.clock.realNow + lookSeconds;
  // After a deed given up, the first habit gets its turn ahead of the others.
  if (std::exchange(isInTrouble, false) && BeginDeed(habits.front())) return;
  // Goes on where the last search stopped, so early habits do not crowd out later ones. With 3
  // habits, after habit 1 has begun, the next search tries 2, 0, 1.
  for (size_t i = 0; i < habits.size(); ++i)
    if (BeginDeed(habits[nextHabit++ % habits.size()])) return;
}

/// One that is not due, or cannot even be begun, costs no time.
bool PlayScript::BeginDeed(Habit& habit) {
  if (world.clock.realNow < habit.nextTime) return false;
  deed.emplace(habit, habit.steps, world.clock.realNow);
  // Runs the first steps right away. A deed that ends within this call is dropped here and does
  // not reach EndDeed, so it is neither counted nor given a next time.
  const bool isBegun = GoOnWithDeed();
  if (!isBegun) deed.reset();
  return isBegun;
}

/// False when it has ended, well or not.
bool PlayScript::GoOnWithDeed() {
  while (!deed->steps.empty()) {
    origin = deed->steps.front().origin;
    const Then then = deed->steps.front().act();
    if (!deed->trouble.empty()) return false;
    // Again leaves the step in front to be run next frame. NextFrame removes it first and then
    // waits, and AtOnce goes straight on to the following step.
    if (then == Then::Again) return true;
    deed->steps.pop_front();
    if (then == Then::NextFrame) return true;
  }
  return false;
}

void PlayScript::EndDeed() {
  Habit& habit = deed->habit;
  // Counts from the beginning: a deed begun at 100 with an interval of 30 is due at 130, however
  // long it took.
  habit.nextTime = deed->begin + habit.interval;
  if (deed->trouble.empty()) {
    ++habit.timesDone;
  } else {
    ++habit.timesGivenUp;
    habit.lastTrouble = deed->trouble;
    isInTrouble = true;
    Input& input = world.Get<Input>();
    // A deed that was given up may have left fingers or the mouse button down, which would disturb
    // the next one.
    for (const Touch& touch : input.Touches())
      input.Add({InputEvent::Kind::TouchEnded, pointers[touch.finger], {}, touch.finger});
    if (input.Touches().empty() && input.IsDown(Key::MouseLeft))
      input.Add({InputEvent::Kind::Released, {}, Key::MouseLeft});
  }
  deed.reset();
}

void PlayScript::TellHabits() const {
  std::printf("%.1f s: habits, how often they were done and given up, and why the last time\n", world.clock.now);
  for (const Habit& habit : habits)
    std::printf("  %-24s %3d  %3d  %s\n", habit.name.c_str(), habit.timesDone, habit.timesGivenUp,
                habit.lastTrouble.c_str());
}
