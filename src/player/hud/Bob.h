#pragma once
#include "engine/scene/Component.h"

/// Hops up and down along its parent's y axis to catch the eye, also while the game stands still.
class Bob : public Component {
 public:
  float height = 18, seconds = 0.7f;
  FIELDS(height, seconds)

  void EachFrame() override;
};
