#pragma once
#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

/// A canvas of 1280 by 720 units on a window of as many pixels, and a player with mouse, fingers and keyboard.
class Player : public testing::Test {
 protected:
  using Kind = InputEvent::Kind;

  Player() {
    canvas->Get<Canvas>()->referenceSize = {1280, 720};  // a unit is a pixel
    canvas->Get<Canvas>()->Update();
  }

  /// A child with an area around that point, measured from the parent's centre.
  Ref<Object> Put(const std::string& name, Vector2 at, Vector2 size, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Make(name, parent ? parent : canvas);
    const Ref<CanvasArea> area = object->Add<CanvasArea>();
    area->SetSize(size);
    area->SetPosition(at);
    return object;
  }
  Ref<Object> PutImage(const std::string& name, Vector2 at, Vector2 size, Ref<Object> parent = nullptr) {
    const Ref<Object> object = Put(name, at, size, parent);
    object->Add<Image>();
    return object;
  }

  void Frame(float seconds = 0.02f) { world.Tick(seconds); }
  /// All that the player does takes a frame each. Places are in pixels.
  void Do(const InputEvent& event) {
    input.Add(event);
    Frame();
  }
  void Point(Vector2 pixel) { Do({Kind::MouseMoved, Share(pixel)}); }
  void Press(Key key = Key::MouseLeft) { Do({.kind = Kind::Pressed, .key = key}); }
  void Release(Key key = Key::MouseLeft) { Do({.kind = Kind::Released, .key = key}); }
  void Tap(Key key) {
    Press(key);
    Release(key);
  }
  void Click(Vector2 pixel) {
    Point(pixel);
    Press();
    Release();
  }
  void Touch(Kind kind, Vector2 pixel, int64_t finger = 1) { Do({kind, Share(pixel), {}, finger}); }
  static Vector2 Share(Vector2 pixel) { return {pixel.x / 1280, pixel.y / 720}; }

  World world;
  Input& input = world.Get<Input>();
  Pointer& pointer = world.Get<Pointer>();
  Ref<Object> canvas = world.Make("Screen")->Add<Canvas>()->object;
};
