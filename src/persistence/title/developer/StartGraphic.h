#pragma once
#include "engine/scene/Component.h"

/// Lets the text on its object blink: it holds, fades out and stays away for a moment.
class StartGraphic : public Component {
 public:
  void EachFrame() override;

 private:
  float holdRate = 1, flashRate = 0.25f;  // seconds seen and unseen
  float holdDecayLimiter = 0.75f;         // the share of the hold after which it fades
  FIELDS(holdRate, flashRate, holdDecayLimiter)

  float currentCount = 0;
};
