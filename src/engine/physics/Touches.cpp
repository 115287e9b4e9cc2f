#include "engine/physics/Touches.h"

#include "engine/physics/ShapeTests.h"
#include "engine/physics/Simulation.h"

/// Solids that have touched go on doing so until they are further apart than this, in metres.
static constexpr btScalar apart = 0.01;

Touches::Pair& Touches::Find(Collider& a, Collider& b, bool isTrigger) {
  const Key key{ColliderCore::Of(a).number, ColliderCore::Of(b).number};
  const auto place = std::ranges::lower_bound(pairs, key, {}, &Pair::key);
  if (place != pairs.end() && place->key == key) return *place;
  return *pairs.insert(place, {.key = key, .a = &a, .b = &b, .isTrigger = isTrigger});
}

// --- solids

void Touches::NoteContacts(btDispatcher& dispatcher) {
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    if (manifold.getNumContacts() == 0) continue;
    // What sleeps stays as it is, so it is noted once a step. Bullet leaves this number of a manifold to others.
    const bool isAsleep = !manifold.getBody0()->isActive() && !manifold.getBody1()->isActive();
    if (isAsleep && manifold.m_companionIdA == step) continue;
    manifold.m_companionIdA = isAsleep ? step : 0;
    NoteContact(manifold);
  }
}

/// How fast a body moved at that place before the solve; it is integrated only afterwards.
static btVector3 SpeedBefore(const btCollisionObject& object, const btVector3& place) {
  const btRigidBody* body = btRigidBody::upcast(&object);
  if (!body) return {0, 0, 0};
  return body->getInterpolationLinearVelocity() +
         body->getInterpolationAngularVelocity().cross(place - body->getCenterOfMassPosition());
}

void Touches::NoteContact(const btPersistentManifold& manifold) {
  const btCollisionObject *first = manifold.getBody0(), *second = manifold.getBody1();
  btScalar impulse = 0, distance = apart;
  for (int i = 0; i < manifold.getNumContacts(); ++i) {
    impulse += manifold.getContactPoint(i).m_appliedImpulse;
    distance = std::min(distance, manifold.getContactPoint(i).getDistance());
  }
  if (impulse <= 0 && distance >= apart) return;

  const btManifoldPoint& point = manifold.getContactPoint(0);
  Collider* a = &ColliderCore::At(*first, point.m_index0);
  Collider* b = &ColliderCore::At(*second, point.m_index1);
  const bool isSwapped = ColliderCore::Of(*a).number > ColliderCore::Of(*b).number;
  if (isSwapped) std::swap(a, b);
  const Key key{ColliderCore::Of(*a).number, ColliderCore::Of(*b).number};
  if (impulse <= 0 && !std::ranges::binary_search(pairs, key, {}, &Pair::key))
    return;  // near, but they have not touched yet
  Pair& pair = Find(*a, *b, false);
  pair.isSeen = true;
  pair.isResting = !first->isActive() && !second->isActive();
  if (impulse <= 0 || pair.isResting) return;
  const btScalar side = isSwapped ? -1 : 1;
  if (pair.pointCount == 0 && pair.state == State::New)
    pair.velocity =
        (SpeedBefore(*first, point.m_positionWorldOnB) - SpeedBefore(*second, point.m_positionWorldOnB)) * side;
  pair.pointCount = 0;
  for (int i = 0; i < manifold.getNumContacts(); ++i) {
    const btManifoldPoint& from = manifold.getContactPoint(i);
    const btVector3 normal = from.m_normalWorldOnB * side;
    pair.impulse += normal * from.m_appliedImpulse;
    pair.points[pair.pointCount++] = {FromBullet(from.m_positionWorldOnB), FromBullet(normal),
                                      float(from.m_appliedImpulse)};
  }
}

// --- triggers

static btDbvtVolume VolumeOf(const btCollisionObject& object) {
  const btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
  return btDbvtVolume::FromMM(proxy.m_aabbMin, proxy.m_aabbMax);
}

void Touches::AddTrigger(ColliderCore& trigger) {
  trigger.triggerLeaf = triggerTree.insert(VolumeOf(*trigger.alone), &trigger);
}

void Touches::FollowTrigger(ColliderCore& trigger) {
  btDbvtVolume now = VolumeOf(*trigger.alone);
  if (NotEqual(trigger.triggerLeaf->volume, now)) triggerTree.update(trigger.triggerLeaf, now);
}

void Touches::RemoveTrigger(ColliderCore& trigger) {
  triggerTree.remove(trigger.triggerLeaf);
}

/// Calls `take` with what each leaf there holds.
template <class Held>
static void EachNear(const btDbvt& tree, const btDbvtVolume& volume, const auto& take) {
  struct Near : btDbvt::ICollide {
    decltype(take) Take;
    explicit Near(decltype(take) take) : Take(take) {}
    void Process(const btDbvtNode* leaf) override { Take(*static_cast<Held*>(leaf->data)); }
  } near(take);
  tree.collideTV(tree.m_root, volume, near);
}

/// Every plant is a trigger, and most of what is in them is scenery, which does not count. So each body looks for the
/// triggers around it, and only triggers that belong to a body look for scenery and for other triggers.
void Touches::FindInTriggers() {
  triggerTree.optimizeIncremental(1);  // plants come and go, and would leave it lopsided
  for (const BodyCore* body : simulation.Bodies()) {
    EachNear<ColliderCore>(triggerTree, VolumeOf(*body), [&](ColliderCore& trigger) { LookInside(trigger, *body); });
    for (const Collider* collider : body->colliders) {
      if (!collider->IsTrigger()) continue;
      ColliderCore& trigger = ColliderCore::Of(*collider);
      for (const btDbvt& things : simulation.Tree().m_sets)
        EachNear<btBroadphaseProxy>(things, VolumeOf(*trigger.alone), [&](const btBroadphaseProxy& near) {
          const auto& object = *static_cast<const btCollisionObject*>(near.m_clientObject);
          if (!btRigidBody::upcast(&object)) LookInside(trigger, object);
        });
    }
  }
}

void Touches::LookInside(ColliderCore& trigger, const btCollisionObject& object) {
  const btCollisionShape* shape = object.getCollisionShape();
  if (!shape->isCompound()) return LookInside(trigger, *shape, object.getWorldTransform());
  const auto& pieces = static_cast<const btCompoundShape&>(*shape);
  for (int i = 0; i < pieces.getNumChildShapes(); ++i)
    LookInside(trigger, *pieces.getChildShape(i), object.getWorldTransform() * pieces.getChildTransform(i));
}

void Touches::LookInside(ColliderCore& trigger, const btCollisionShape& shape, const btTransform& place) {
  auto* other = static_cast<Collider*>(shape.getUserPointer());
  if (!other || other == &trigger.collider) return;
  const ColliderCore& core = ColliderCore::Of(*other);
  if (core.body == trigger.body) return;                                        // pieces of one body
  if (other->IsTrigger() && core.body && core.number < trigger.number) return;  // the other one finds this pair
  if (!simulation.MayTouch(trigger.collider, *other)) return;
  if (!DoOverlap(*trigger.shape, trigger.alone->getWorldTransform(), shape, place)) return;
  const bool isFirst = trigger.number < core.number;
  Find(isFirst ? trigger.collider : *other, isFirst ? *other : trigger.collider, true).isSeen = true;
}

// --- telling

void Touches::Tell() {
  ++step;
  FindInTriggers();
  for (Pair& pair : pairs)
    if (!pair.isSeen) pair.state = State::Ended;
  told = pairs;
  std::erase_if(pairs, [](const Pair& pair) { return pair.state == State::Ended; });
  for (Pair& pair : pairs) {
    pair.state = State::Lasting;
    pair.isSeen = false;
    pair.impulse = {0, 0, 0};
    pair.pointCount = 0;
  }
  for (const Pair& pair : told)
    if (pair.a && pair.b && pair.a->IsActive() && pair.b->IsActive()) Tell(pair);
}

/// Tells the collider's object, and the one of the body that it belongs to.
static void TellSide(Collider& own, const Ref<Body>& body, auto call, auto&& given) {
  Object* const object = own.object;
  object->Tell(call, given);
  if (body && body->object != object) body->object->Tell(call, given);
}

void Touches::Tell(const Pair& pair) {
  Collider &a = *pair.a, &b = *pair.b;
  const Ref<Body> bodyOfA = pair.bodyOfA ? pair.bodyOfA : a.OwnBody();
  const Ref<Body> bodyOfB = pair.bodyOfB ? pair.bodyOfB : b.OwnBody();
  if (pair.isTrigger || pair.state == State::Ended) {
    const auto call = !pair.isTrigger              ? &Component::TouchEnded
                      : pair.state == State::New   ? &Component::TriggerEntered
                      : pair.state == State::Ended ? &Component::TriggerLeft
                                                   : &Component::TriggerStays;
    TellSide(a, bodyOfA, call, b);
    TellSide(b, bodyOfB, call, a);
    return;
  }
  if (pair.isResting || pair.pointCount == 0) return;
  const auto call = pair.state == State::New ? &Component::Touched : &Component::TouchStays;
  const std::span<const ContactPoint> points(pair.points.data(), pair.pointCount);
  const Vector3 impulse = FromBullet(pair.impulse), velocity = FromBullet(pair.velocity);
  TellSide(a, bodyOfA, call, Contact{a, b, points, impulse, velocity});
  std::array<ContactPoint, 4> turned = pair.points;
  for (ContactPoint& point : turned) point.normal = -point.normal;
  TellSide(b, bodyOfB, call, Contact{b, a, {turned.data(), points.size()}, -impulse, -velocity});
}

std::vector<Touches::Pair> Touches::Forget(Collider& collider) {
  const Ref<Collider> self = &collider;
  std::vector<Pair> ended;
  std::erase_if(pairs, [&](Pair& pair) {
    if (pair.a != self && pair.b != self) return false;
    pair.state = State::Ended;
    if (pair.a) pair.bodyOfA = pair.a->OwnBody();
    if (pair.b) pair.bodyOfB = pair.b->OwnBody();
    ended.push_back(pair);
    return true;
  });
  return ended;
}

void Touches::Tell(const std::vector<Pair>& pairs) {
  for (const Pair& pair : pairs)
    if (pair.a && pair.b) Tell(pair);
}
