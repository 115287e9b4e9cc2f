#pragma once
#include "engine/drawing/Camera.h"
#include "engine/scene/Scene.h"

/// Keeps a part of the world in the camera's view, however the window is shaped.
class RoomView : public Component {
 public:
  Vector2 half{5, 3};   // what must be seen to each side of the point that the camera looks at
  float distance = 20;  // of that point
  FIELDS(half, distance)

  void EachFrame() override;
};
