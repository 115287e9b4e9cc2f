#pragma once
#include <span>

#include "engine/scene/Object.h"

/// Whether something counts for a dog that feels what is on its back or under its belly.
struct TouchFilter {
  float additionalOffset = 0, sizeMod = 1;  // the cast reaches this much past the part's own surface
  bool checkPhysicsPlants = false, checkStage = false, checkDogs = true;
};

/// Finds out by casts what a part of a dog's body stands on or is touched by. "Up" is the part's own up.
struct ObjectStatusUtil {
  /// Whether a foot stands: a short ray down meets a surface that faces upwards.
  static bool CheckObjectGrounded(Object& object, float lengthOffset, float sizeMod);
  /// Whether anything else lies along a way in the world that begins so far from the part's middle. It leads past the
  /// part's own surface by `lengthOffset` metres.
  static bool CheckCustomPositionCollision(Object& object, Vector3 direction, Vector3 positionOffset,
                                           float lengthOffset);

  /// Whether something other than the dog itself touches the part from above, or from below.
  static bool CheckTopCollision(Object& object, const TouchFilter& filter);
  static bool CheckBotCollision(Object& object, const TouchFilter& filter);
};
