#include "persistence/title/developer/StartGraphic.h"

#include "engine/text/TextLabel.h"

COMPONENT(StartGraphic)

void StartGraphic::EachFrame() {
  const bool isFading = currentCount > holdRate * holdDecayLimiter;
  object->Get<TextLabel>()->color.a = isFading ? std::max(1 - currentCount / holdRate, 0.f) : 1;
  currentCount = std::fmod(currentCount + FrameSeconds(), holdRate + flashRate);
}
