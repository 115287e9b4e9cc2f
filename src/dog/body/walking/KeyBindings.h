#pragma once
#include "engine/input/Key.h"

/// The keys that drive a dog by hand.
struct KeyBindings {
  static constexpr Key WALK_KEY = Key::W, WALK_BACKWARDS_KEY = Key::S;
  static constexpr Key TURN_RIGHT_KEY = Key::D, TURN_LEFT_KEY = Key::A;
};
