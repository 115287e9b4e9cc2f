#include "engine/input/Input.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/input/Clipboard.h"
#include "engine/scene/Scene.h"

using Kind = InputEvent::Kind;

/// Notes what it sees of the left button in every step and frame: d for down, p for pressed, r for released.
class ButtonWatcher : public Component {
 public:
  void EachStep() override { Note(steps); }
  void EachFrame() override { Note(frames); }
  std::string steps, frames;

 private:
  void Note(std::string& notes) {
    const Input& input = object->world.Get<Input>();
    notes += input.IsDown(Key::MouseLeft) ? "d" : "-";
    if (input.WasPressed(Key::MouseLeft)) notes += "p";
    if (input.WasReleased(Key::MouseLeft)) notes += "r";
    notes += " ";
  }
};

struct InputTest : testing::Test {
  World world;
  Input& input = world.Get<Input>();
};

TEST_F(InputTest, EveryStepOfAFrameSeesTheSameEdges) {
  const Ref<ButtonWatcher> watcher = world.Make("Watcher")->Add<ButtonWatcher>();
  input.Add({Kind::Pressed, {}, Key::MouseLeft});
  world.Tick(0.06f);
  world.Tick(0.04f);
  EXPECT_EQ(watcher->steps, "dp dp dp d d ");
  // Two taps within one frame reach the game as two taps, each held for a frame.
  for (int tap = 0; tap < 2; ++tap) {
    input.Add({Kind::Released, {}, Key::MouseLeft});
    input.Add({Kind::Pressed, {}, Key::MouseLeft});
  }
  watcher->frames.clear();
  for (int frame = 0; frame < 5; ++frame) world.Tick(0.001f);
  EXPECT_EQ(watcher->frames, "-r dp -r dp d ");
}

TEST_F(InputTest, AClickStaysWhereItWas) {
  for (const float place : {0.2f, 0.4f}) input.Add({Kind::MouseMoved, {place, 0}});
  input.Add({Kind::Pressed, {}, Key::MouseLeft});
  input.Add({Kind::MouseMoved, {0.9f, 0}});
  world.Tick(0.02f);
  EXPECT_TRUE(input.WasPressed(Key::MouseLeft));
  EXPECT_EQ(input.PointerInView().x, 0.4f);
  world.Tick(0.02f);
  EXPECT_EQ(input.PointerInView().x, 0.9f);
}

TEST_F(InputTest, WhoTypesNeedNotWaitForFrames) {
  input.BeginTyping();
  for (const std::string text : {"w", "o", "o", "f"}) {
    input.Add({Kind::Pressed, {}, Key::O});
    input.Add({.kind = Kind::Typed, .text = text});
    input.Add({Kind::Released, {}, Key::O});
  }
  world.Tick(0.02f);
  EXPECT_EQ(input.Typing().size(), 8u);
  EXPECT_FALSE(input.IsDown(Key::O));
}

TEST_F(InputTest, TheFirstFingerIsThePointer) {
  input.windowSize = {1000, 500};
  input.Add({Kind::TouchBegan, {0.5f, 0.5f}, {}, 7});
  input.Add({Kind::TouchBegan, {0.1f, 0.1f}, {}, 8});
  world.Tick(0.02f);
  EXPECT_TRUE(input.WasPressed(Key::MouseLeft) && input.IsPointerFinger());
  EXPECT_FALSE(input.WasAnyPressed(Key::MouseLeft));
  EXPECT_EQ(input.Pointer(), Vector2(500, 250));
  EXPECT_EQ(input.Touches().size(), 2u);
  EXPECT_EQ(input.Axis("Mouse X"), 0);  // it came down there, it did not move there

  input.Add({Kind::TouchMoved, {0.6f, 0.5f}, {}, 7});
  input.Add({Kind::TouchMoved, {0.9f, 0.9f}, {}, 8});
  world.Tick(0.02f);
  EXPECT_EQ(input.Pointer(), Vector2(600, 250));
  EXPECT_FLOAT_EQ(input.Axis("Mouse X"), 7.2f);  // a fifth of the window's height

  // The other finger does not take over, but the next one to come down does.
  input.Add({Kind::TouchEnded, {0.6f, 0.5f}, {}, 7});
  input.Add({Kind::TouchMoved, {0.2f, 0.2f}, {}, 8});
  world.Tick(0.02f);
  EXPECT_TRUE(input.WasReleased(Key::MouseLeft));
  EXPECT_EQ(input.Pointer(), Vector2(600, 250));
  input.Add({Kind::TouchBegan, {0, 0}, {}, 9});
  world.Tick(0.02f);
  EXPECT_TRUE(input.IsDown(Key::MouseLeft));
  EXPECT_EQ(input.Touches().size(), 2u);
}

TEST_F(InputTest, SticksRestNearTheMiddle) {
  const auto Push = [&](int64_t stick, Vector2 to) {
    input.Add({Kind::Stick, to, {}, stick});
    world.Tick(0.02f);
  };
  Push(0, {0.15f, 0.1f});
  EXPECT_EQ(input.Axis("Left X"), 0);
  Push(0, {0, -0.6f});
  EXPECT_FLOAT_EQ(input.Axis("Left Y"), -0.5f);
  Push(1, {0.9f, 0.9f});  // no further than full, in any direction
  EXPECT_FLOAT_EQ(Vector2(input.Axis("Right X"), input.Axis("Right Y")).Length(), 1);
  Push(2, {0.1f, 1});
  EXPECT_FLOAT_EQ(input.Axis("Left Trigger"), 0.1f);
}

/// What the system reports, on a machine without a display.
struct SystemInputTest : InputTest {
  SystemInputTest() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_Init(SDL_INIT_VIDEO);
    window = SDL_CreateWindow("", 0, 0, 200, 100, 0);
  }
  ~SystemInputTest() override {
    SDL_DestroyWindow(window);
    SDL_Quit();
  }
  SDL_Window* window;
};

TEST_F(SystemInputTest, SystemEventsArrive) {
  SDL_Event moved{.motion = {.type = SDL_MOUSEMOTION, .windowID = SDL_GetWindowID(window), .x = 50, .y = 20}};
  SDL_Event wheel{.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -2}};
  SDL_Event letter{.key = {.type = SDL_KEYDOWN, .keysym = {SDL_SCANCODE_Q, SDLK_a}}};  // on a French keyboard
  SDL_Event other{.key = {.type = SDL_KEYDOWN, .keysym = {SDL_SCANCODE_PAGEUP, SDLK_PAGEUP}}};
  SDL_Event typed{.text = {.type = SDL_TEXTINPUT, .text = "狗"}};
  SDL_Event finger{.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 3, .x = 0.25f, .y = 0.25f}};
  SDL_Event quit{.type = SDL_QUIT};
  for (SDL_Event* event : {&moved, &wheel, &letter, &other, &typed}) SDL_PushEvent(event);
  world.Tick(0.02f);
  EXPECT_EQ(input.PointerInView(), Vector2(0.25f, 0.8f));
  EXPECT_FLOAT_EQ(input.Axis("Mouse ScrollWheel"), -0.2f);
  EXPECT_TRUE(input.WasPressed(Key::A) && input.WasPressed(Key::PageUp) && !input.IsDown(Key::Q));
  ASSERT_EQ(input.Typing().size(), 3u);
  EXPECT_EQ(input.Typing()[2].text, "狗");

  for (SDL_Event* event : {&finger, &quit}) SDL_PushEvent(event);
  world.Tick(0.02f);
  EXPECT_EQ(input.PointerInView(), Vector2(0.25f, 0.75f));
  EXPECT_TRUE(input.IsDown(Key::MouseLeft) && input.WantsToQuit());

  Clipboard::SetText("Wuff");
  EXPECT_EQ(Clipboard::Text(), "Wuff");
}

TEST_F(SystemInputTest, AClosedWindowEndsTheGameUnlessSomebodyAsksFirst) {
  struct Asker : Component {
    void EachFrame() override { hasAsked |= object->world.Get<Input>().TakeCloseWindow(); }
    bool hasAsked = false;
  };
  const Ref<Asker> asker = world.Make("Asker")->Add<Asker>();
  SDL_Event close{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_CLOSE}};
  SDL_PushEvent(&close);
  world.Tick(0.02f);
  EXPECT_TRUE(asker->hasAsked);
  EXPECT_FALSE(input.WantsToQuit());
  asker->object->RemoveNow();
  SDL_PushEvent(&close);
  world.Tick(0.02f);
  EXPECT_TRUE(input.WantsToQuit());
}
