#pragma once
#include <optional>

#include "engine/physics/Bullet.h"

/// Where a cast met a shape: the share of its way, the surface's normal towards it, and the point.
struct ShapeHit {
  btScalar share = 1;
  btVector3 normal{0, 1, 0}, point{0, 0, 0};
};

/// The first place where a ray enters the shape; none when it starts inside. Boxes, balls and capsules are met exactly:
/// Bullet's own test can miss a floor of 200 metres.
std::optional<ShapeHit> TestRay(const btCollisionShape& shape, const btTransform& place, const btVector3& from,
                                const btVector3& way);

/// How a convex shape that does not move overlaps another shape.
std::optional<ShapeHit> TestOverlap(const btConvexShape& own, const btTransform& at, const btCollisionShape& shape,
                                    const btTransform& place);

/// Whether two shapes overlap, when it does not matter how; their edges count as slightly round. Two meshes never do.
bool DoOverlap(const btCollisionShape& a, const btTransform& placeA, const btCollisionShape& b,
               const btTransform& placeB);

/// Where a convex shape on its way first meets another one that it does not overlap yet.
std::optional<ShapeHit> TestSweep(const btConvexShape& own, const btTransform& from, const btVector3& way,
                                  const btCollisionShape& shape, const btTransform& place);
