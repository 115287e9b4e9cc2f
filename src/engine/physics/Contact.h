#pragma once
#include <span>

#include "engine/physics/Collider.h"

struct ContactPoint {
  Vector3 place;
  Vector3 normal;  // away from the other collider
  float impulse = 0;
};

/// Two solid colliders that touched during the last step, as the told object sees it.
struct Contact {
  Collider& own;
  Collider& other;
  std::span<const ContactPoint> points;
  Vector3 impulse;           // what the other one did to this one in the whole step, in N s
  Vector3 relativeVelocity;  // of the other one, just before they met

  /// The topmost object of the other side.
  Object& OtherRoot() const;
};
