#pragma once
#include "engine/scene/Object.h"

enum class PointerButton { Primary, Secondary, Middle };

/// What a mouse or a finger does on an object: the calls Component::PointerEntered to Scrolled get one.
/// Places on the screen are in pixels from its lower left corner.
struct PointerEvent {
  int finger = 0;  // 0 is the mouse or the first finger, which act alike; further fingers count up
  PointerButton button = PointerButton::Primary;
  Vector2 position;
  Vector2 moved;       // since the last frame
  Vector2 pressedAt;   // where the press began; `position` when nothing is pressed
  Vector2 scrolled;    // notches of the wheel; away from the player and to the right are positive
  Ref<Object> target;  // the foremost object under the pointer; the event may reach one above it in the tree
  Vector3 point;       // where the pointer meets the target, in the world
};
