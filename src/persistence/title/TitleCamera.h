#pragma once
#include "engine/scene/Component.h"

/// Tilts a little with the pointer.
class TitleCamera : public Component {
 public:
  Vector3 rotMov{5, 5, 0};  // degrees from one edge of the screen to the other
  FIELDS(rotMov)

  void EachFrame() override;
};
