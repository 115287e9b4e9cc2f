// What the system reports, put into the game's own events.
#include <SDL.h>

#include "engine/input/Input.h"

using Kind = InputEvent::Kind;

// Letters go by what the keyboard layout prints, so SDLK_c becomes the second key after Key::A
// wherever it lies. Other keys go by their place, which needs Key to have the same numbers as
// SDL's scancodes. What lies beyond them becomes the empty Key().
static Key KeyOf(const SDL_Keysym& pressed) {
  if (pressed.sym >= SDLK_a && pressed.sym <= SDLK_z) return Key(int(Key::A) + pressed.sym - SDLK_a);
  return pressed.scancode <= SDL_SCANCODE_RGUI ? Key(pressed.scancode) : Key();
}

static Key KeyOf(uint8_t mouseButton) {
  switch (mouseButton) {
    case SDL_BUTTON_LEFT: return Key::MouseLeft;
    case SDL_BUTTON_RIGHT: return Key::MouseRight;
    case SDL_BUTTON_MIDDLE: return Key::MouseMiddle;
    default: return Key();
  }
}

/// From pixels below the upper left corner to a share of the window above the lower left one.
static Vector2 PlaceOn(uint32_t window, int x, int y) {
  // Starts at 1 so that a window which is gone causes no division by zero. On 1280 by 720, the
  // pixel 320, 180 becomes 0.25, 0.75.
  int width = 1, height = 1;
  if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  return {float(x) / float(width), 1 - float(y) / float(height)};
}

/// The two directions of a stick arrive one by one, but only together do they say how far it is pushed.
static InputEvent ReadStick(const SDL_ControllerAxisEvent& moved) {
  SDL_GameController* pad = SDL_GameControllerFromInstanceID(moved.which);
  // Axis 3, the right stick's y, belongs to stick 1, for which axes 2 and 3 are both read from the
  // pad's present state.
  const int stick = moved.axis / 2;  // left x and y, right x and y, left and right trigger
  const auto Push = [&](int axis) {
    return float(SDL_GameControllerGetAxis(pad, SDL_GameControllerAxis(axis))) / 32767.f;
  };
  // SDL counts a stick's y downwards, so it is turned round. Number 2 holds the two triggers,
  // which have no direction to turn.
  return {Kind::Stick, {Push(stick * 2), Push(stick * 2 + 1) * (stick < 2 ? -1.f : 1.f)}, {}, stick};
}

Input::Input(World&) {
  // A finger is reported once, as a finger.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Otherwise SDL would add a quit of its own when the last window closes, and TakeCloseWindow
  // could no longer hold the game back.
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
}

void Input::ReadSystem() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  const auto Touched = [&](Kind kind, const SDL_TouchFingerEvent& finger) {
    // SDL gives fingers as shares of the window already, so only y is turned round.
    Add({kind, {finger.x, 1 - finger.y}, {}, finger.fingerId});
  };
  // Each break leaves the switch, not the loop: all that has come in is queued here, and
  // BeforeFrame decides how much of it one frame takes.
  for (SDL_Event event; SDL_PollEvent(&event);) switch (event.type) {
      case SDL_QUIT: Add({Kind::Quit}); break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Add({Kind::WentToFront});
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Add({Kind::LeftFront});
        if (event.window.event == SDL_WINDOWEVENT_CLOSE) Add({Kind::CloseWindow});
        break;
      case SDL_MOUSEMOTION:
        Add({Kind::MouseMoved, PlaceOn(event.motion.windowID, event.motion.x, event.motion.y)});
        break;
      case SDL_MOUSEBUTTONDOWN: Add({Kind::Pressed, {}, KeyOf(event.button.button)}); break;
      case SDL_MOUSEBUTTONUP: Add({Kind::Released, {}, KeyOf(event.button.button)}); break;
      case SDL_MOUSEWHEEL: Add({Kind::Wheel, {event.wheel.preciseX, event.wheel.preciseY}}); break;
      case SDL_KEYDOWN: Add({event.key.repeat ? Kind::Repeated : Kind::Pressed, {}, KeyOf(event.key.keysym)}); break;
      case SDL_KEYUP: Add({Kind::Released, {}, KeyOf(event.key.keysym)}); break;
      case SDL_TEXTINPUT: Add({.kind = Kind::Typed, .text = event.text.text}); break;
      case SDL_TEXTEDITING: Add({.kind = Kind::Composing, .text = event.edit.text}); break;
      case SDL_FINGERDOWN: Touched(Kind::TouchBegan, event.tfinger); break;
      case SDL_FINGERMOTION: Touched(Kind::TouchMoved, event.tfinger); break;
      case SDL_FINGERUP: Touched(Kind::TouchEnded, event.tfinger); break;
      // SDL reports nothing from a pad until it is opened. Here `which` is a device index, but on
      // removal it is an instance id.
      case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
      case SDL_CONTROLLERDEVICEREMOVED:
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        break;
      case SDL_CONTROLLERBUTTONDOWN:
      case SDL_CONTROLLERBUTTONUP:
        // The keys from Key::PadA on have to keep SDL's order up to the right of the directional
        // pad. Buttons beyond that are left out.
        if (event.cbutton.button <= SDL_CONTROLLER_BUTTON_DPAD_RIGHT)
          Add({event.type == SDL_CONTROLLERBUTTONDOWN ? Kind::Pressed : Kind::Released,
               {},
               Key(int(Key::PadA) + event.cbutton.button)});
        break;
      case SDL_CONTROLLERAXISMOTION: Add(ReadStick(event.caxis)); break;
    }
}

void Input::BeginTyping() {
  // Set even without a display, so that added events can type. It also makes WasCommanded say no
  // and lets MustWait pass quick repeats of a key in one frame.
  isTyping = true;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}

void Input::ShowCaret(Vector2 caret) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  // SDL measures from the top: in a window 720 high, a caret at 700 goes to 20.
  const SDL_Rect place{int(caret.x), int(windowSize.y - caret.y), 1, 1};
  SDL_SetTextInputRect(&place);
}

void Input::EndTyping() {
  isTyping = false;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}
