#pragma once
#include <cstdlib>

#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "engine/scene/World.h"
#include "home/DogHome.h"
#include "persistence/scenes/SceneTransition.h"

/// A new game's home, some seconds after the curtain went up. Mesa takes all calls but draws nothing, so that little
/// but our own work is left.
struct SettledHome {
  SettledHome() {
    world.Get<Drawing>();
    world.LoadScene("01_home");
    while (!GlobalIfAny<SceneTransition>() || !Global<SceneTransition>()->allDogsLoaded) world.Tick(1 / 60.f);
    for (int i = 0; i < 120; ++i) world.Tick(1 / 60.f);
  }

  const int isDriverIdle = setenv("GALLIUM_NOOP", "1", true);
  const Window window{{.isInMemory = true}};
  World world;
};
