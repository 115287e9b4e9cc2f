#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Object.h"

/// For tools that remove things. A finger gets to see what it is about to remove, and can slide off. Nothing else that
/// it passes is meant, nor anything under two fingers.
class FingerAim {
 public:
  /// Whether the player means what lies under the pointer. To be asked in each frame.
  bool IsMeant(const Input& input, Ref<Object> aimed) {
    if (input.WasPressed(Key::MouseLeft)) touched = aimed;
    if (input.Touches().size() > 1) touched = nullptr;
    return aimed && (!input.IsPointerFinger() || aimed == touched);
  }

 private:
  Ref<Object> touched;
};
