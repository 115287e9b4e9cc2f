#pragma once
#include <span>

#include "engine/physics/Collider.h"

struct ContactPoint {
  Vector3 place;
  Vector3 normal;  // of the other collider's surface
  float impulse = 0;
};

/// Two solid colliders that touched during the last step, as the object that is told sees it.
struct Contact {
  Collider& own;
  Collider& other;
  std::span<const ContactPoint> points;
  Vector3 impulse;           // what pushed this one away from the other, over the whole step, in N s
  Vector3 relativeVelocity;  // of this one as seen from the other, just before they met
};
