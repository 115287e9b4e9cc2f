#pragma once
#include "engine/scene/World.h"

/// Plays a sound again and again.
class PlaySoundAtInterval : public Component {
 public:
  void Created() override;

 private:
  Routine PlayRoutine();

  std::string audioName;
  float interval = 0.5f;  // seconds
  bool playImmediately = true;
  bool positionalSound = true;
  FIELDS(audioName, interval, playImmediately, positionalSound)
};

/// Plays a sound once, some time after its object has come.
class PlaySoundOnAwake : public Component {
 public:
  void Begin() override;

 private:
  Routine PlayRoutine();

  std::string audioName;
  float delay = 0;  // seconds
  bool positionalSound = true;
  FIELDS(audioName, delay, positionalSound)
};
