#pragma once
#include <bitset>
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/input/InputEvent.h"
#include "engine/scene/Service.h"

class World;

/// A finger on the screen.
struct Touch {
  int64_t finger;
  Vector2 position;                        // in pixels
  bool hasBegun = true, hasEnded = false;  // in this frame
  bool isPointer = false;                  // the first finger, which stands in for the mouse
};

/// What the player does. It is read once, before everything else of a frame, so that all physics steps and frame calls
/// of that frame see the same.
class Input : public Service {
 public:
  static constexpr int order = -1000;
  explicit Input(World&);

  // --- Keys, mouse buttons and gamepad buttons. A tap that is shorter than a frame is held for one.

  bool IsDown(Key key) const { return down[size_t(key)]; }
  bool WasPressed(Key key) const { return pressed[size_t(key)]; }
  bool WasReleased(Key key) const { return released[size_t(key)]; }
  /// A key that stands for a command was pressed. Keys rest while the player types.
  bool WasCommanded(Key key) const { return !isTyping && WasPressed(key); }
  /// The same, and nobody who asks later in this frame learns of it: one press does one thing.
  bool TakePress(Key key) {
    if (!WasCommanded(key)) return false;
    pressed.reset(size_t(key));
    return true;
  }
  /// What began in this frame never happened: neither the press nor the holding and releasing that follow.
  void Ignore(Key key) {
    pressed.reset(size_t(key));
    down.reset(size_t(key));
  }
  /// Whether anything at all was pressed in this frame, but for one key.
  bool WasAnyPressed(std::optional<Key> except = {}) const {
    return pressed.count() > size_t(except && WasPressed(*except));
  }

  // --- The pointer: the mouse, or the first finger. x runs to the right and y upwards.

  Vector2 Pointer() const { return pointer * windowSize; }  // in pixels
  Vector2 PointerInView() const { return pointer; }         // 0, 0 to 1, 1
  /// Whether it was last moved by a finger, so that it has no place while nothing is touched.
  bool IsPointerFinger() const { return isFinger; }
  const std::vector<Touch>& Touches() const { return touches; }

  /// What happened to an axis in this frame: "Mouse X", "Mouse Y" (1 for 20 pixels on a window 720 pixels high),
  /// "Mouse ScrollWheel" (0.1 a notch). Or how far it is pushed, -1 to 1: "Left X", "Left Y", "Right X", "Right Y",
  /// "Left Trigger", "Right Trigger".
  float Axis(std::string_view name) const;

  // --- Text entry

  /// Asks for text: shows the keyboard of a phone and lets input methods work.
  void BeginTyping();
  /// Where on the screen, in pixels, input methods should show their choices.
  void ShowCaret(Vector2 caret);
  void EndTyping();
  bool IsTyping() const { return isTyping; }
  /// What was typed, composed, pressed and repeated in this frame, in that order.
  const std::vector<InputEvent>& Typing() const { return typing; }

  // --- The end

  /// The player closes the window. The game ends with this frame unless somebody takes that, and asks first.
  bool TakeCloseWindow() { return std::exchange(closesWindow, false); }

  // --- For the loop, tests and scripts

  /// Adds to what the player does. It takes effect in the next frame.
  void Add(InputEvent event) { waiting.push_back(std::move(event)); }
  bool WantsToQuit() const { return wantsToQuit; }
  bool IsInFront() const { return isInFront; }
  Vector2 windowSize{1280, 720};  // in pixels; of the open window, if there is one

  void BeforeFrame() override;
  void AfterFrame() override;

 private:
  void ReadSystem();
  void Take(const InputEvent& event);
  void TakeTouch(const InputEvent& event);
  void Press(Key key, bool on);
  bool MustWait(const InputEvent& event) const;
  bool IsPointer(const InputEvent& touch) const { return pointerFinger.value_or(touch.finger) == touch.finger; }

  std::deque<InputEvent> waiting;
  std::vector<InputEvent> typing;
  std::bitset<keyCount> down, pressed, released;
  std::vector<Touch> touches;
  Vector2 pointer{0.5f, 0.5f}, moved, wheel;
  Vector2 sticks[3];
  std::optional<int64_t> pointerFinger;
  bool isFinger = false;
  bool isTyping = false;
  bool isInFront = true;
  bool closesWindow = false, wantsToQuit = false;
};
