/*
 * Sets up a loaded home with two dogs and gives tests the hands of a player. Input goes in as
 * events, and each event is followed by one frame, so pressing, pointing and releasing all take
 * game time. Wait and Move turn seconds into frames by frameRate, which a test may change to play
 * the same thing faster or slower.
 */
#pragma once
#include <gmock/gmock.h>

#include "core/objects/ObjectID.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"

/// The real home with its HUD and camera, two dogs that only do what they are told, and things of all kinds.
struct PlayedHome : testing::Test {
  using Kind = InputEvent::Kind;

  PlayedHome() {
    Log::isPrinted = false;
    world.LoadScene("home-hand");
    // The home fills over several frames. This gives it up to 3000, which is 50 seconds at 60
    // frames each, and stops as soon as Mop is there.
    for (int i = 0; i < 3000 && !world.Find("Mop"); ++i) Frame();
    Wait(1);
    Log::Clear();
    pickle = world.Find("Pickle");
    mop = world.Find("Mop");
    hand = Global<ObjectGrabber>();
    hud = Global<GUIManagerPens>();
    dogs = Global<DogRegistration>();
    focus = PenFocus::Of(world);
  }
  ~PlayedHome() override { Log::isPrinted = true; }

  void Frame() { world.Tick(1 / frameRate); }
  void Wait(float seconds) {
    // Rounds, because a product such as 0.4667 * 30 may come out just under 14 and would lose a
    // frame if cut off.
    for (int i = int(std::lround(seconds * frameRate)); i > 0; --i) Frame();
  }
  /// All that the player does takes a frame each.
  void Do(const InputEvent& event) {
    world.Get<Input>().Add(event);
    Frame();
  }
  // Tests speak in pixels of a picture of 1280 by 720, while events carry fractions: {640, 360}
  // becomes {0.5, 0.5}.
  void Point(Vector2 pixel) { Do({Kind::MouseMoved, {pixel.x / 1280, pixel.y / 720}}); }
  void Press(Key key = Key::MouseLeft) { Do({.kind = Kind::Pressed, .key = key}); }
  void Release(Key key = Key::MouseLeft) { Do({.kind = Kind::Released, .key = key}); }
  /// Evenly, from where the pointer is.
  void Move(Vector2 by, float seconds) {
    const Vector2 from = world.Get<Input>().Pointer();
    const int frames = int(std::lround(seconds * frameRate));
    // Each point is reckoned from the start and not from the one before, so rounding does not add
    // up and the last is exactly from + by.
    for (int i = 1; i <= frames; ++i) Point(from + by * (float(i) / float(frames)));
  }
  Vector2 PixelOf(Vector3 point) {
    const Vector3 seen = world.Get<Drawing>().MainCamera()->WorldToScreen(point);
    return {seen.x, seen.y};
  }

  World world;
  float frameRate = 60;
  Ref<Object> pickle, mop;
  Ref<ObjectGrabber> hand;
  Ref<GUIManagerPens> hud;
  Ref<DogRegistration> dogs;
  Ref<PenFocus> focus;
};
