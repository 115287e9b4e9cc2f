#include "engine/physics/ShapeTests.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/World.h"

using Test = std::optional<ShapeHit>;

namespace {

/// Goes through the colliders near a cast, tests those that it should see, and hands on what it meets.
template <class Base, class Tester, class Taker>
struct Visitor : Base {
  const Seen& seen;
  const Tester& Meet;  // a shape and its place; answers where the cast meets it
  const Taker& Take;

  Visitor(const Seen& seen, const Tester& meet, const Taker& take) : seen(seen), Meet(meet), Take(take) {}

  bool process(const btBroadphaseProxy* proxy) override {
    const auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
    const btTransform& place = object.getWorldTransform();
    const btCollisionShape* shape = object.getCollisionShape();
    if (!shape->isCompound()) {
      Look(*shape, place);
    } else {
      const auto& pieces = static_cast<const btCompoundShape&>(*shape);
      for (int i = 0; i < pieces.getNumChildShapes(); ++i)
        Look(*pieces.getChildShape(i), place * pieces.getChildTransform(i));
    }
    return true;
  }

  void Look(const btCollisionShape& shape, const btTransform& place) {
    auto* collider = static_cast<Collider*>(shape.getUserPointer());
    if (!collider || !(seen.layers >> collider->object->layer & 1)) return;
    if (collider->IsTrigger() && !seen.triggers) return;
    if (seen.except && &collider->object->Root() == seen.except) return;
    if (const Test hit = Meet(shape, place)) Take(*collider, *hit);
  }
};

}  // namespace

static Hit ToHit(Collider& collider, const ShapeHit& from, float length) {
  return {&collider,
          collider.object,
          collider.OwnBody(),
          FromBullet(from.point),
          FromBullet(from.normal),
          float(from.share) * length};
}

/// Puts hits into the caller's buffer; what does not fit is left out.
static auto Gather(std::span<Hit> hits, size_t& count, float length) {
  return [=, &count](Collider& collider, const ShapeHit& hit) {
    if (count < hits.size()) hits[count++] = ToHit(collider, hit, length);
  };
}
static auto KeepNearest(std::optional<Hit>& nearest, float length) {
  return [=, &nearest](Collider& collider, const ShapeHit& hit) {
    if (!nearest || hit.share * length < nearest->distance) nearest = ToHit(collider, hit, length);
  };
}

static void CastRay(Simulation& simulation, Vector3 from, Vector3 way, const Seen& seen, const auto& take) {
  if (!from.IsFinite() || !way.IsFinite() || way == Vector3{}) return;
  simulation.Settle();
  const btVector3 start = ToBullet(from), along = ToBullet(way);
  const auto Meet = [&](const btCollisionShape& shape, const btTransform& place) {
    return TestRay(shape, place, start, along);
  };
  Visitor<btBroadphaseRayCallback, decltype(Meet), decltype(take)> visitor(seen, Meet, take);
  const btVector3 end = start + along;
  // Many look for the floor, and a box without width finds what such a ray would with less work.
  if (along.x() == 0 && along.z() == 0) {
    btVector3 low = start, high = start;
    low.setMin(end);
    high.setMax(end);
    return simulation.Tree().aabbTest(low, high, visitor);
  }
  for (int i = 0; i < 3; ++i) {
    visitor.m_rayDirectionInverse[i] = along[i] == 0 ? BT_LARGE_FLOAT : 1 / along[i];
    visitor.m_signs[i] = visitor.m_rayDirectionInverse[i] < 0;
  }
  visitor.m_lambda_max = 1;  // the way is not normalised: its end is at 1
  simulation.Tree().rayTest(start, end, visitor);
}

static void Sweep(Simulation& simulation, const btConvexShape& own, const btTransform& from, const btVector3& way,
                  const Seen& seen, const auto& take) {
  simulation.Settle();
  const btVector3 back = way.fuzzyZero() ? btVector3(0, 1, 0) : -way.normalized();
  const auto Meet = [&](const btCollisionShape& shape, const btTransform& place) -> Test {
    if (Test hit = TestOverlap(own, from, shape, place)) {
      hit->normal = back;
      return hit;
    }
    return way.fuzzyZero() ? Test() : TestSweep(own, from, way, shape, place);
  };
  Visitor<btBroadphaseAabbCallback, decltype(Meet), decltype(take)> visitor(seen, Meet, take);
  btVector3 low, high;
  own.getAabb(from, low, high);
  btVector3 lowEnd = low + way, highEnd = high + way;
  lowEnd.setMin(low);
  highEnd.setMax(high);
  simulation.Tree().aabbTest(lowEnd, highEnd, visitor);
}

static void SweepBox(Simulation& simulation, const Box& box, Quaternion rotation, Vector3 way, const Seen& seen,
                     const auto& take) {
  if (!box.centre.IsFinite() || !box.half.IsFinite() || !way.IsFinite()) return;
  btBoxShape shape(ToBullet(Most(box.half, {1e-4f, 1e-4f, 1e-4f})));
  shape.setMargin(0);
  Sweep(simulation, shape, ToBullet(box.centre, rotation), ToBullet(way), seen, take);
}

static void SweepBall(Simulation& simulation, Vector3 centre, float radius, Vector3 way, const Seen& seen,
                      const auto& take) {
  if (!centre.IsFinite() || !std::isfinite(radius) || !way.IsFinite()) return;
  Sweep(simulation, btSphereShape(std::max(radius, 1e-4f)), ToBullet(centre, {}), ToBullet(way), seen, take);
}

size_t Physics::CastRay(Vector3 from, Vector3 way, std::span<Hit> hits, Seen seen) {
  size_t count = 0;
  ::CastRay(*simulation, from, way, seen, Gather(hits, count, way.Length()));
  return count;
}

std::optional<Hit> Physics::NearestOnRay(Vector3 from, Vector3 way, Seen seen) {
  std::optional<Hit> nearest;
  ::CastRay(*simulation, from, way, seen, KeepNearest(nearest, way.Length()));
  return nearest;
}

std::optional<Hit> Physics::CastRayAt(Collider& only, Vector3 from, Vector3 way) {
  if (!from.IsFinite() || !way.IsFinite() || way == Vector3{}) return {};
  simulation->Settle();
  ColliderCore& core = ColliderCore::Of(only);
  const btTransform place = core.WorldPlace();
  const Test hit = TestRay(*core.shape, place, ToBullet(from), ToBullet(way));
  return hit ? std::optional(ToHit(only, *hit, way.Length())) : std::nullopt;
}

size_t Physics::SweepBox(const Box& box, Quaternion rotation, Vector3 way, std::span<Hit> hits, Seen seen) {
  size_t count = 0;
  ::SweepBox(*simulation, box, rotation, way, seen, Gather(hits, count, way.Length()));
  return count;
}

std::optional<Hit> Physics::NearestToBox(const Box& box, Quaternion rotation, Vector3 way, Seen seen) {
  std::optional<Hit> nearest;
  ::SweepBox(*simulation, box, rotation, way, seen, KeepNearest(nearest, way.Length()));
  return nearest;
}

size_t Physics::SweepBall(Vector3 centre, float radius, Vector3 way, std::span<Hit> hits, Seen seen) {
  size_t count = 0;
  ::SweepBall(*simulation, centre, radius, way, seen, Gather(hits, count, way.Length()));
  return count;
}

std::optional<Hit> Physics::NearestToBall(Vector3 centre, float radius, Vector3 way, Seen seen) {
  std::optional<Hit> nearest;
  ::SweepBall(*simulation, centre, radius, way, seen, KeepNearest(nearest, way.Length()));
  return nearest;
}

std::vector<Ref<Collider>> Physics::CollidersNear(const Box& box, Seen seen) {
  simulation->Settle();
  std::vector<Ref<Collider>> near;
  const auto Meet = [](const btCollisionShape&, const btTransform&) { return Test(ShapeHit()); };
  const auto Take = [&](Collider& collider, const ShapeHit&) {
    if (collider.Bounds().Meets(box)) near.push_back(&collider);
  };
  Visitor<btBroadphaseAabbCallback, decltype(Meet), decltype(Take)> visitor(seen, Meet, Take);
  simulation->Tree().aabbTest(ToBullet(box.Low()), ToBullet(box.High()), visitor);
  return near;
}

bool Physics::DoesMeet(const Collider& collider, const Box& box) {
  btBoxShape shape(ToBullet(Most(box.half, {1e-4f, 1e-4f, 1e-4f})));
  shape.setMargin(0);
  ColliderCore& core = ColliderCore::Of(collider);
  return TestOverlap(shape, ToBullet(box.centre, {}), *core.shape, core.WorldPlace()).has_value();
}
