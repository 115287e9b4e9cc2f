/*
 * Counts frames until more than one real second has passed, then shows the count and starts over.
 */
#include "port/developer/FpsLib.h"

COMPONENT(FpsLib)

void FpsLib::EachFrame() {
  ++framesRenderedLastSecond;
  t += object->world.clock.realFrame;
  if (t <= 1) return;
  text1->text = std::to_string(std::exchange(framesRenderedLastSecond, 0)) + " fps";
  t = 0;
}
