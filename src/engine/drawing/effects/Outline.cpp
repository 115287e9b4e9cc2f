/*
 * Keeps a list of all outlines and moves the strength of each towards 1 or 0.
 */
#include "engine/drawing/effects/Outline.h"

#include "engine/scene/Scene.h"

COMPONENT(Outline)

Outline::Outline() {
  all.push_back(this);
}

Outline::~Outline() {
  all.erase(std::ranges::find(all, this));
}

void Outline::Show(Color newColor, float fadeSeconds) {
  color = newColor;
  isShown = true;
  fade = fadeSeconds;
  if (!(fade > 0)) strength = 1;
}

void Outline::Hide(float fadeSeconds) {
  isShown = false;
  fade = fadeSeconds;
  if (!(fade > 0)) strength = 0;
}

void Outline::EachFrame() {
  // Starts from the present strength, so a reversed fade does not jump; with a fade of 0.5, a
  // frame of 0.1 moves it by 0.2.
  const float step = fade > 0 ? FrameSeconds() / fade : 1;
  strength = std::clamp(strength + (isShown ? step : -step), 0.f, 1.f);
}
