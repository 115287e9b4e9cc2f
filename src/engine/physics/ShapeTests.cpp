#include "engine/physics/ShapeTests.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

using Found = std::optional<ShapeHit>;

// --- rays, as seen from the shape

static Found RayBox(const btVector3& half, const btVector3& from, const btVector3& way) {
  btScalar enter = -1, leave = 1;
  int side = -1;
  for (int i = 0; i < 3; ++i) {
    if (way[i] == 0) {
      if (btFabs(from[i]) > half[i]) return {};
      continue;
    }
    const btScalar centre = -from[i] / way[i], reach = half[i] / btFabs(way[i]);
    if (centre - reach > enter) {
      enter = centre - reach;
      side = i;
    }
    leave = std::min(leave, centre + reach);
  }
  if (side < 0 || enter < 0 || enter > leave) return {};
  ShapeHit hit{enter, btVector3(0, 0, 0), from + way * enter};
  hit.normal[side] = way[side] > 0 ? -1 : 1;
  return hit;
}

static Found RayBall(const btVector3& centre, btScalar radius, const btVector3& from, const btVector3& way) {
  const btVector3 apart = from - centre;
  const btScalar a = way.length2(), b = apart.dot(way), c = apart.length2() - radius * radius;
  const btScalar inside = b * b - a * c;
  if (c < 0 || b >= 0 || inside < 0) return {};  // starts inside, moves away, or passes by
  const btScalar share = (-b - btSqrt(inside)) / a;
  if (share > 1) return {};
  const btVector3 point = from + way * share;
  return ShapeHit{share, (point - centre) / radius, point};
}

static Found RayCapsule(const btCapsuleShape& capsule, const btVector3& from, const btVector3& way) {
  const int up = capsule.getUpAxis();
  const btScalar half = capsule.getHalfHeight(), radius = capsule.getRadius();
  btVector3 end(0, 0, 0);
  end[up] = half;
  btVector3 nearest = from;  // on the capsule's middle line
  for (int i = 0; i < 3; ++i) nearest[i] = i == up ? std::clamp(from[i], -half, half) : 0;
  if (from.distance2(nearest) < radius * radius) return {};

  btVector3 flatFrom = from, flatWay = way;
  flatFrom[up] = flatWay[up] = 0;
  Found best;
  if (flatWay.length2() > 0)
    if (Found side = RayBall({0, 0, 0}, radius, flatFrom, flatWay)) {
      side->point = from + way * side->share;
      if (btFabs(side->point[up]) <= half) return side;
    }
  for (const btVector3& centre : {end, -end})
    if (const Found cap = RayBall(centre, radius, from, way); cap && (!best || cap->share < best->share)) best = cap;
  return best;
}

/// Of a mesh, also the far side of the surface is met, from inside: its normal then points along the way.
static Found RayOther(const btCollisionShape& shape, const btVector3& from, const btVector3& way) {
  struct Nearest : btCollisionWorld::RayResultCallback {
    ShapeHit hit;
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool) override {
      m_closestHitFraction = hit.share = result.m_hitFraction;
      hit.normal = result.m_hitNormalLocal;
      return hit.share;
    }
  } nearest;
  nearest.m_flags =
      btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest | btTriangleRaycastCallback::kF_KeepUnflippedNormal;
  btCollisionObject object;
  const btTransform start(btQuaternion::getIdentity(), from), end(btQuaternion::getIdentity(), from + way);
  btCollisionWorld::rayTestSingle(start, end, &object, &shape, btTransform::getIdentity(), nearest);
  if (nearest.hit.share >= 1) return {};
  nearest.hit.point = from + way * nearest.hit.share;
  nearest.hit.normal = (nearest.hit.normal / shape.getLocalScaling()).normalized();  // it was that of the unscaled mesh
  return nearest.hit;
}

Found TestRay(const btCollisionShape& shape, const btTransform& place, const btVector3& from, const btVector3& way) {
  const btVector3 start = place.invXform(from), along = way * place.getBasis();
  Found hit;
  switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
      hit = RayBox(static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin(), start, along);
      break;
    case SPHERE_SHAPE_PROXYTYPE:
      hit = RayBall({0, 0, 0}, static_cast<const btSphereShape&>(shape).getRadius(), start, along);
      break;
    case CAPSULE_SHAPE_PROXYTYPE: hit = RayCapsule(static_cast<const btCapsuleShape&>(shape), start, along); break;
    default:
      hit = RayOther(shape, start, along);
      if (hit && hit->normal.dot(along) > 0) hit.reset();
  }
  if (hit) {
    hit->normal = place.getBasis() * hit->normal;
    hit->point = place * hit->point;
  }
  return hit;
}

// --- overlaps and sweeps

/// Less than this, in metres, is touching.
static constexpr btScalar leastOverlap = 1e-4;

static Found OverlapConvex(const btConvexShape& own, const btTransform& at, const btConvexShape& shape,
                           const btTransform& place) {
  btGjkEpaSolver2::sResults result;
  const btVector3 guess = place.getOrigin() - at.getOrigin();
  const bool isInside =
      btGjkEpaSolver2::Penetration(&own, at, &shape, place, guess.fuzzyZero() ? btVector3(1, 0, 0) : guess, result);
  if (!isInside && result.status != result.EPA_Failed) return {};
  if (isInside && -result.distance < leastOverlap) return {};
  return ShapeHit{0, isInside ? -result.normal : btVector3(0, 1, 0), isInside ? result.witnesses[1] : at.getOrigin()};
}

/// Goes through the triangles of a mesh near a convex shape until one is found that `Test` likes.
static void EachTriangle(const btConvexShape& own, const btTransform& at, const btCollisionShape& mesh,
                         const btTransform& place, const auto& test) {
  struct Triangles : btTriangleCallback {
    decltype(test) Test;
    bool isFound = false;
    explicit Triangles(decltype(test) test) : Test(test) {}
    void processTriangle(btVector3* corners, int, int) override {
      if (isFound) return;
      btTriangleShape triangle(corners[0], corners[1], corners[2]);
      triangle.setMargin(0);
      isFound = Test(triangle);
    }
  } triangles(test);
  btVector3 low, high;
  own.getAabb(place.inverseTimes(at), low, high);
  static_cast<const btConcaveShape&>(mesh).processAllTriangles(&triangles, low, high);
}

static bool IsInside(const btVector3& point, const btCollisionShape& mesh, const btTransform& place) {
  static const btVector3 farUp(0, 1000, 0);
  const Found above = RayOther(mesh, place.invXform(point), farUp);
  return above && above->normal.dot(farUp) > 0;
}

Found TestOverlap(const btConvexShape& own, const btTransform& at, const btCollisionShape& shape,
                  const btTransform& place) {
  if (shape.isConvex()) return OverlapConvex(own, at, static_cast<const btConvexShape&>(shape), place);
  if (!shape.isConcave()) return {};
  Found found;
  EachTriangle(own, at, shape, place, [&](const btTriangleShape& triangle) {
    found = OverlapConvex(own, at, triangle, place);
    return found.has_value();
  });
  if (!found && IsInside(at.getOrigin(), shape, place)) found = ShapeHit{0, btVector3(0, 1, 0), at.getOrigin()};
  return found;
}

static bool DoOverlapConvex(const btConvexShape& a, const btTransform& placeA, const btConvexShape& b,
                            const btTransform& placeB) {
  btGjkEpaSolver2::sResults result;
  if (!btGjkEpaSolver2::Distance(&a, placeA, &b, placeB, {1, 0, 0}, result)) return true;
  return result.distance < a.getMarginNonVirtual() + b.getMarginNonVirtual();
}

bool DoOverlap(const btCollisionShape& a, const btTransform& placeA, const btCollisionShape& b,
               const btTransform& placeB) {
  if (!a.isConvex()) return b.isConvex() && DoOverlap(b, placeB, a, placeA);
  const auto& own = static_cast<const btConvexShape&>(a);
  if (b.isConvex()) return DoOverlapConvex(own, placeA, static_cast<const btConvexShape&>(b), placeB);
  bool isFound = false;
  if (b.isConcave())
    EachTriangle(own, placeA, b, placeB, [&](const btTriangleShape& triangle) {
      return isFound = DoOverlapConvex(own, placeA, triangle, placeB);
    });
  return isFound;
}

Found TestSweep(const btConvexShape& own, const btTransform& from, const btVector3& way, const btCollisionShape& shape,
                const btTransform& place) {
  struct Nearest : btCollisionWorld::ConvexResultCallback {
    ShapeHit hit;
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
      m_closestHitFraction = hit.share = result.m_hitFraction;
      hit.normal = result.m_hitNormalLocal;
      hit.point = result.m_hitPointLocal;
      return hit.share;
    }
  } nearest;
  btCollisionObject object;
  const btTransform to(from.getBasis(), from.getOrigin() + way);
  btCollisionWorld::objectQuerySingle(&own, from, to, &object, &shape, place, nearest, 0);
  if (nearest.hit.share >= 1) return {};
  return nearest.hit;
}
