#pragma once
#include <deque>

#include "engine/scene/Object.h"
#include "engine/sound/PlayingSound.h"

/// The rubbing that is heard while the player pets, and the squeak when the hand suddenly speeds up.
class StrokeSounds {
 public:
  void Start(Ref<Object> at);
  /// Each frame: the pointer's travel in pixels, and how far from the camera it strokes.
  void Follow(Vector2 travel, float distance, bool isTouching);
  void Stop();

 private:
  float SmoothedSpeed(Vector2 travel, float distance);

  struct Sample {
    float speed;
    double time;
  };
  Ref<Object> source;
  PlayingSound activeFrictionLoop, currentDirectionSwitchSound;
  std::deque<Sample> previousPettingSpeeds;
  float previousSpeed = 0;
};
