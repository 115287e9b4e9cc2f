#pragma once
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

/// Figures that hold for the whole game.
struct GlobalProperties {
  static constexpr float GRAV_CONST = -29.43f;
  static constexpr int targetFramerate = 60;
  static constexpr float standardTimeslice = 0.0166f;  // seconds between the steps of work that spans frames
  static constexpr float gravMod = 1;
  static constexpr float gravboostMultDog = -0.666f;
  static constexpr int dogNameCharLimit = 15;

  static Vector3 GetGravity() { return {0, GRAV_CONST * gravMod, 0}; }
  static void UpdateGravity(World& world) { world.Get<Physics>().gravity = GetGravity(); }
  static void UpdateTargetFramerate(World& world) { world.clock.frameRate = targetFramerate; }
};
