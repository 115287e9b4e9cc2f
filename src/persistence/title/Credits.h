#pragma once
#include "engine/scene/Object.h"

/// Rolls a text upwards: fast while the pointer is held, backwards with its other button.
class Credits : public Component {
 public:
  void Enabled() override { scrollTransform->SetLocalPosition(startingScrollPos); }
  void EachFrame() override;

 private:
  Ref<Object> scrollTransform;
  Vector3 scrollSpeedDefault{0, 50, 0}, scrollSpeedFast{0, 500, 0};
  Vector3 startingScrollPos{0, -895, 0};
  FIELDS(scrollTransform, scrollSpeedDefault, scrollSpeedFast, startingScrollPos)
};
