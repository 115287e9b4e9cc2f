#pragma once
#include <coroutine>
#include <functional>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

// A routine is a component's method that does its work in steps and waits in between:
//
//   Routine Kettle::BoilRoutine(Callback done) {
//     co_await Seconds(3);
//     done();
//   }
//
// Run(BoilRoutine(done)) starts it: the first stretch runs at once, the rest at the moments it waits for.

class Component;
class RunningRoutine;
using Callback = std::function<void()>;

/// What a routine waits for. Waits answer nothing and hold only plain values; the README says why.
struct Wait {
  enum class Until { NextFrame, NextStep, EndOfFrame, Time, RealTime, Ended };
  Until until = Until::NextFrame;
  float seconds = 0;
  Ref<RunningRoutine> other = {};
};

inline Wait NextFrame() {
  return {Wait::Until::NextFrame};
}
inline Wait NextStep() {
  return {Wait::Until::NextStep};
}
inline Wait EndOfFrame() {
  return {Wait::Until::EndOfFrame};
}
inline Wait Seconds(float seconds) {
  return {Wait::Until::Time, seconds};
}
inline Wait RealSeconds(float seconds) {
  return {Wait::Until::RealTime, seconds};
}

/// The handle of a started routine. It tests true while the routine runs.
class Running {
 public:
  Running() = default;
  explicit Running(Ref<RunningRoutine> routine) : routine(routine) {}

  explicit operator bool() const { return bool(routine); }

  /// Ends the routine where it waits. Its local variables are cleaned up; nothing else happens.
  void Stop();

  /// For another routine: `co_await sitting.End();`
  Wait End() const { return {Wait::Until::Ended, 0, routine}; }

 private:
  Ref<RunningRoutine> routine;
};

/// A routine that has not been started yet.
class [[nodiscard]] Routine {
 public:
  struct Promise;
  using Frame = std::coroutine_handle<Promise>;

  explicit Routine(Frame frame) : frame(frame) {}
  Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  ~Routine() {
    if (frame) frame.destroy();
  }

 private:
  friend class RunningRoutine;
  Frame frame;
};

/// A started routine, together with the routines it is waiting for.
class RunningRoutine : public Referable {
 public:
  RunningRoutine(Component& owner, Routine routine) : owner(&owner) { Enter(std::move(routine)); }
  ~RunningRoutine() { Stop(); }

  /// Goes on until the next wait, or to the end.
  void Resume();
  void Stop();

  const Ref<Component> owner;
  Wait wait;
  double due = 0;           // for waits by time
  uint64_t sinceFrame = 0;  // the frame in which the wait began

 private:
  friend struct Routine::Promise;
  void Enter(Routine routine);

  std::vector<Routine> nested;  // innermost last
  bool isBusy = false;
};

struct Routine::Promise {
  RunningRoutine* running = nullptr;

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { throw; }

  std::suspend_always await_transform(Wait wait) {
    running->wait = wait;
    return {};
  }
  /// `co_await OtherRoutine();` runs the other one as a part of this one.
  std::suspend_always await_transform(Routine&& inner) {
    running->Enter(std::move(inner));
    return {};
  }
};

/// Does something when a block is left, however it is left: a routine's end, its stop, its owner's removal.
class [[nodiscard]] Finally {
 public:
  explicit Finally(Callback action) : action(std::move(action)) {}
  Finally(const Finally&) = delete;
  ~Finally() { action(); }

 private:
  Callback action;
};

// Only methods of components can be routines, and what they are given must still be there after a wait.
template <class Owner, class... Given>
struct std::coroutine_traits<Routine, Owner&, Given...> {
  static_assert(std::derived_from<Owner, Component>, "A routine is a method of a component.");
  static_assert((!std::is_reference_v<Given> && ...),
                "A routine takes its parameters by value: what a reference names may be gone after a wait.");
  static_assert((!std::is_pointer_v<Given> && ...),
                "A routine takes a Ref, not a pointer: the target may be gone after a wait.");
  using promise_type = Routine::Promise;
};
