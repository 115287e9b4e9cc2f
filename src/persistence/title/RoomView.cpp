#include "persistence/title/RoomView.h"

#include "engine/input/Input.h"

COMPONENT(RoomView)

void RoomView::EachFrame() {
  const Ref<Camera> camera = object->Get<Camera>();
  const Vector2 window = object->world.Get<Input>().windowSize;
  if (!camera || window.x <= 0 || window.y <= 0) return;
  const float high = std::max(half.y, half.x * window.y / window.x);
  camera->fieldOfView = 2 * std::atan(high / distance) / pi * 180;
}
