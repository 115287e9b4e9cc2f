#pragma once
#include "engine/scene/Component.h"

class Graphic;

/// Makes the pictures of an effect throb: they flash up, hold, fade and rest.
class BarkParticlePulse : public Component {
 public:
  void Created() override;
  void EachFrame() override;

 private:
  float minAlpha = 0, maxAlpha = 0.5f;
  float pulseMaxTime = 0.025f, pulseHoldMaxTime = 0.1f, pulseMinTime = 0.25f, pulseHoldMinTime = 0.25f;  // seconds
  FIELDS(minAlpha, maxAlpha, pulseMaxTime, pulseHoldMaxTime, pulseMinTime, pulseHoldMinTime)

  std::vector<Ref<Graphic>> renderers;
  float time = 0;
};
