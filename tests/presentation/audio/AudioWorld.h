#pragma once
#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/SFXOverlord.h"

/// A quiet world with a camera in its middle, and a list of what is heard there.
struct AudioWorld : testing::Test {
  AudioWorld() {
    world.Make("Camera")->Add<Camera>()->isMain = true;
    Log::isPrinted = false;
  }
  ~AudioWorld() override { Log::isPrinted = true; }

  void Wait(float seconds) {
    for (int frame = 0; frame < std::lround(seconds * 50); ++frame) world.Tick(0.02f);
  }
  /// "thud_hard 0.50, thud_soft 1.00"
  std::string Heard() const {
    std::string text;
    for (const PlayingSound& playing : sound.Playing()) {
      char volume[16];
      std::snprintf(volume, sizeof volume, " %.2f", playing.Volume());
      text += (text.empty() ? "" : ", ") + playing.Id() + volume;
    }
    return text;
  }

  World world;
  Sound& sound = world.Get<Sound>();
  SFXOverlord& overlord = world.Get<SFXOverlord>();
};
