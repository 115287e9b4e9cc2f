/*
 * Slides two bars in and out by one vector. Load and Unload start both eases at once, the second
 * one with a delay, and both bars report to one callback made with a count of two.
 */
#include "presentation/motion/developer/ExtraBars.h"

COMPONENT(ExtraBars)

void ExtraBars::Created() {
  inchwormRef = Global<Inchworm>();
}

void ExtraBars::Load(LoadCallback cb) {
  const Callback done = AfterCalls(2, std::move(cb));
  Slide(bar1, true, bar1InTime, 0, done);
  Slide(bar2, true, bar2InTime, inDelay, done);
}

/// Back in their places, they are ready for the next time.
void ExtraBars::Unload(LoadCallback cb) {
  const Callback done = AfterCalls(2, std::move(cb));
  Slide(bar2, false, bar2OutTime, 0, done);
  Slide(bar1, false, bar1OutTime, outDelay, done);
}

void ExtraBars::Slide(Ref<Object> bar, bool isIn, float seconds, float delay, Callback done) {
  bar->Activate();
  const auto Done = [bar, isIn, way = easeVector, done = std::move(done)] {
    if (!isIn) {
      bar->Deactivate();
      // The way out ended one vector short of the bar's place, so adding it puts the bar back:
      // from x 0 it left for -1.2 and returns to 0. This waits until the bar is switched off, so
      // that the jump is not seen.
      bar->SetLocalPosition(bar->LocalPose().position + way);
    }
    done();
  };
  inchwormRef->RequestEase(bar, isIn ? easeVector : -easeVector, seconds,
                           {.adjustStartingPos = isIn,
                            .callback = IfHere(this, Done),
                            .keepSameParent = true,
                            .startDelay = delay,
                            .invisibleBeforeStart = isIn,
                            .useLocalPosition = true});
}
