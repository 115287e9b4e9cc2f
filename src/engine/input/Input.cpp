#include "engine/input/Input.h"

#include <algorithm>

#include "engine/input/Window.h"

using Kind = InputEvent::Kind;

void Input::BeforeFrame() {
  pressed.reset();
  released.reset();
  typing.clear();
  moved = wheel = {};
  std::erase_if(touches, [](const Touch& touch) { return touch.hasEnded; });
  for (Touch& touch : touches) touch.hasBegun = false;

  if (const Window* window = Window::Current()) windowSize = {float(window->Width()), float(window->Height())};
  ReadSystem();
  while (!waiting.empty() && !MustWait(waiting.front())) {
    Take(waiting.front());
    waiting.pop_front();
  }
}

void Input::AfterFrame() {
  wantsToQuit |= closesWindow;
}

/// Two changes of one key never share a frame: the game would miss a tap, or take two taps for one. Nor does the
/// pointer leave the place of a click in the frame of that click. Who types need not wait for frames, but for what is
/// held along with a key: whoever takes that key at the end of the frame has to see it.
bool Input::MustWait(const InputEvent& event) const {
  const auto HasChanged = [&](Key key) { return pressed[size_t(key)] || released[size_t(key)]; };
  const bool isClick = HasChanged(Key::MouseLeft) || HasChanged(Key::MouseRight) || HasChanged(Key::MouseMiddle);
  const bool isHeldAlong = event.key == Key::LeftShift || event.key == Key::RightShift ||
                           event.key == Key::LeftControl || event.key == Key::RightControl;
  switch (event.kind) {
    case Kind::MouseMoved: return isClick;
    case Kind::TouchBegan:
    case Kind::TouchMoved:
    case Kind::TouchEnded: return IsPointer(event) && HasChanged(Key::MouseLeft);
    case Kind::Pressed:
    case Kind::Released:
      if (isTyping && isHeldAlong) return !typing.empty();
      return HasChanged(event.key) && !(isTyping && event.key < Key::MouseLeft);
    default: return false;
  }
}

/// Sticks never rest quite in the middle: the innermost fifth of their way counts as nothing.
static Vector2 BeyondRest(Vector2 stick) {
  static constexpr float rest = 0.2f;
  const float push = stick.Length();
  return push > rest ? stick * (std::min((push - rest) / (1 - rest), 1.f) / push) : Vector2{};
}

void Input::Take(const InputEvent& event) {
  switch (event.kind) {
    case Kind::MouseMoved:
      moved += event.position - pointer;
      pointer = event.position;
      isFinger = false;
      break;
    case Kind::Wheel: wheel += event.position; break;
    case Kind::Pressed:
    case Kind::Released: Press(event.key, event.kind == Kind::Pressed); break;
    case Kind::TouchBegan:
    case Kind::TouchMoved:
    case Kind::TouchEnded: TakeTouch(event); break;
    case Kind::Stick: sticks[event.finger] = event.finger < 2 ? BeyondRest(event.position) : event.position; break;
    case Kind::WentToFront:
    case Kind::LeftFront: isInFront = event.kind == Kind::WentToFront; break;
    case Kind::CloseWindow: closesWindow = true; break;
    case Kind::Quit: wantsToQuit = true; break;
    case Kind::Repeated:
    case Kind::Typed:
    case Kind::Composing: break;
  }
  if (event.kind == Kind::Pressed || event.kind == Kind::Repeated || event.kind == Kind::Typed ||
      event.kind == Kind::Composing)
    typing.push_back(event);
}

void Input::TakeTouch(const InputEvent& event) {
  const bool begins = event.kind == Kind::TouchBegan, ends = event.kind == Kind::TouchEnded;
  if (begins) touches.push_back({.finger = event.finger, .position = {}, .isPointer = IsPointer(event)});
  const auto touch = std::ranges::find(touches, event.finger, &Touch::finger);
  if (touch == touches.end()) return;
  touch->position = event.position * windowSize;
  touch->hasEnded = ends;

  // The first finger is the pointer. Where it comes down the pointer jumps, which is no movement.
  if (!IsPointer(event) || (!begins && !pointerFinger)) return;
  if (!begins) moved += event.position - pointer;
  pointer = event.position;
  isFinger = true;
  if (begins || ends) Press(Key::MouseLeft, begins);
  pointerFinger = ends ? std::nullopt : std::optional(event.finger);
}

void Input::Press(Key key, bool on) {
  if (down[size_t(key)] == on) return;
  down[size_t(key)] = on;
  (on ? pressed : released).set(size_t(key));
}

float Input::Axis(std::string_view name) const {
  const Vector2 heights = moved * Vector2{windowSize.x / windowSize.y, 1};
  const std::pair<std::string_view, float> axes[] = {
      {"Mouse X", heights.x * 36}, {"Mouse Y", heights.y * 36},   {"Mouse ScrollWheel", wheel.y * 0.1f},
      {"Left X", sticks[0].x},     {"Left Y", sticks[0].y},       {"Right X", sticks[1].x},
      {"Right Y", sticks[1].y},    {"Left Trigger", sticks[2].x}, {"Right Trigger", sticks[2].y}};
  for (const auto& [axis, value] : axes)
    if (axis == name) return value;
  return 0;
}
