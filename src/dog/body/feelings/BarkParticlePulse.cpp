/*
 * Sets the alpha of the graphics below its object in an endless loop, driven by one clock that
 * starts over after the rest.
 */
#include "dog/body/feelings/BarkParticlePulse.h"

#include "engine/drawing/flat/Graphic.h"

COMPONENT(BarkParticlePulse)

void BarkParticlePulse::Created() {
  renderers = object->GetAllBelow<Graphic>(Include::All);
}

void BarkParticlePulse::EachFrame() {
  const float fadeEnd = pulseMaxTime + pulseHoldMaxTime + pulseMinTime;
  // The smallest of rise, hold and fall counts. With the defaults it drops below 0 after 0.375 s,
  // and minAlpha then holds through the rest.
  const float share = std::min({time / pulseMaxTime, 1.f, (fadeEnd - time) / pulseMinTime});
  for (const Ref<Graphic>& renderer : renderers) renderer->color.a = std::max(maxAlpha * share, minAlpha);
  time = std::fmod(time + FrameSeconds(), fadeEnd + pulseHoldMinTime);
}
