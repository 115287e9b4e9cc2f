#pragma once
#include <deque>

#include "engine/input/InputEvent.h"
#include "engine/scene/World.h"

/// Plays without sense: presses whatever buttons are in sight, drags things about, taps with two fingers, hits keys.
/// It never asks the game to quit.
class Monkey {
 public:
  explicit Monkey(World& world) : world(world) {}

  /// What it does before one frame.
  void Act();
  /// Whether it has let go of everything.
  bool IsBetweenDeeds() const { return plan.empty(); }

  /// The HUD does not answer, because of an open screen or for no good reason.
  bool IsShutOut() const;
  /// What closed screens have left locked, a sentence each: the camera, the hand, the sounds of the home.
  std::string LeftLocked() const;
  /// Each behind a space, for the log.
  std::string OpenScreens() const;
  /// Presses Escape or, every other time, some button, and gives a screen a moment to close.
  void GoBack();

 private:
  void Plan();
  void PlanStroke(Vector2 from, Vector2 to, int frames, Key button = Key::MouseLeft);
  void PlanPause(int frames) { plan.resize(plan.size() + size_t(frames)); }
  /// Asked when it presses: menus open and slide meanwhile.
  bool WouldQuit(Vector2 place) const;
  std::optional<Vector2> AnyButton();
  Vector2 AnyThing();
  Vector2 Anywhere() { return {world.random.Fraction(), world.random.Fraction()}; }

  World& world;
  bool usesFingers = false, hasTriedEscape = false;
  Vector2 pointer;
  std::deque<std::optional<InputEvent>> plan;  // one a frame
};
