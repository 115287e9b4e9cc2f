#pragma once
#include "engine/scene/World.h"

// Where a player would point. Places are in the window, from 0, 0 in its lower left corner to 1, 1.

struct Aim {
  Vector2 place;
  bool isOnCanvas = false;
  Ref<Object> cover = {};  // what a press there would meet instead
};

/// The middle of a widget, or of the largest piece of a thing that nothing covers. Nothing when no camera sees it.
std::optional<Aim> AimAt(const Object& object);

/// Where the main camera shows a point of the world.
std::optional<Vector2> PlaceInView(World& world, Vector3 point);
