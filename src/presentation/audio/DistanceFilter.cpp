/*
 * Sets a high-pass on the sounds that play from its object, anew after each frame, by the distance
 * to the main camera.
 */
#include "presentation/audio/DistanceFilter.h"

#include "engine/drawing/Drawing.h"
#include "engine/sound/Sound.h"

COMPONENT(DistanceFilter)

void DistanceFilter::AfterFrame() {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return;
  const float distance = (object->Position() - camera->object->Position()).Length();
  // With 20 to 100 metres and 0 to 1000 hertz, 60 metres give a part of 0.5 and so 500 hertz;
  // beyond 100 metres it stays at 1000.
  const float part = (std::min(distance, filterRangeHigh) - filterRangeLow) / (filterRangeHigh - filterRangeLow);
  Apply(distance < filterRangeLow ? 0 : filterValueLow + part * (filterValueHigh - filterValueLow));
}

void DistanceFilter::RemoveFilter() {
  Apply(0);
  Remove();
}

void DistanceFilter::Apply(float hertz) const {
  for (const PlayingSound& playing : object->world.Get<Sound>().Playing())
    if (playing.Parent().Get() == object) playing.SetHighPass(hertz);
}
