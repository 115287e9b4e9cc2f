#include "engine/scene/Routine.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

void RunningRoutine::Enter(Routine routine) {
  routine.frame.promise().running = this;
  nested.push_back(std::move(routine));
}

void RunningRoutine::Resume() {
  isBusy = true;
  while (life == Life::Here && !nested.empty()) {
    const Routine::Frame frame = nested.back().frame;
    try {
      frame.resume();
    } catch (const std::exception& problem) {
      Log::Error("A routine of \"" + owner->object->name + "\" ended early: " + problem.what());
      life = Life::Gone;
    }
    if (life == Life::Here && frame.done()) nested.pop_back();  // back to the routine that waited for it
    else if (nested.back().frame == frame) break;               // it waits
  }
  isBusy = false;
  if (life != Life::Here || nested.empty()) return Stop();

  const Clock& clock = owner->object->world.clock;
  const double now = wait.until == Wait::Until::RealTime ? clock.realNow : clock.now;
  due = now + wait.seconds - 1e-5;
  sinceFrame = clock.frameNumber;
}

void RunningRoutine::Stop() {
  life = Life::Gone;
  if (isBusy) return;  // it stops itself and goes at its next wait
  while (!nested.empty()) nested.pop_back();
}

void Running::Stop() {
  if (routine) routine->Stop();
}
