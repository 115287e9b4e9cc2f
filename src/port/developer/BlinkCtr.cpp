/*
 * Flashes up to three objects in turn, in an endless loop.
 */
#include "port/developer/BlinkCtr.h"

COMPONENT(BlinkCtr)

Routine BlinkCtr::BlinkRoutine() {
  const std::vector<Ref<Object>> lights{Blink1, Blink2, Blink3};
  for (;;) {
    for (const Ref<Object>& light : lights) {
      if (!light) continue;
      light->Activate();
      co_await Seconds(0.1f);
      // Asked again, as the object may have gone during the wait.
      if (light) light->Deactivate();
    }
    co_await Seconds(wTime);
  }
}
