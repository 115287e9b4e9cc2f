#pragma once
#include "engine/scene/Component.h"

/// Its children are paw prints, which an unseen dog leaves one after the other, and which fade behind it.
class TrottingPaws : public Component {
 public:
  float stepSeconds = 0.16f;
  FIELDS(stepSeconds)

  void Enabled() override { steps = 0; }
  void AfterFrame() override;

 private:
  float steps = 0;
};
