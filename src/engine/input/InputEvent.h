#pragma once
#include <string>

#include "engine/base/Geometry.h"
#include "engine/input/Key.h"

/// One thing that the player did. The system reports them; tests and scripts make them up.
struct InputEvent {
  enum class Kind {
    MouseMoved,  // to `position`
    Wheel,       // `position` holds the notches turned, up and to the right being positive
    Pressed,     // `key`
    Repeated,    // `key`, which is still held
    Released,
    TouchBegan,  // `finger` at `position`
    TouchMoved,
    TouchEnded,
    Stick,      // the gamepad's stick number `finger`, left 0, right 1, triggers 2, pushed to `position`
    Typed,      // `text` was entered
    Composing,  // `text` is being put together by an input method and replaces the last such text
    WentToFront,
    LeftFront,  // the player uses another window
    CloseWindow,
    Quit,  // by the game's own decision, or the system's
  };

  Kind kind;
  Vector2 position = {};  // on the window: from 0, 0 in its lower left corner to 1, 1
  Key key = {};
  int64_t finger = 0;
  std::string text = {};
};
