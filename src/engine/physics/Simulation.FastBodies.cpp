// Keeps fast bodies from passing through thin things.
#include "engine/physics/Simulation.h"
#include "engine/physics/JointCore.h"
#include "engine/physics/ShapeTests.h"

/// A thing of its own, also in a hand or mouth: these bring the joint that holds it. A limb has one itself.
static bool IsLoose(const BodyCore& body) {
  return std::ranges::none_of(body.joints, [&](const JointCore* joint) { return &joint->own == &body; });
}

/// How far a body gets on its way before the ball in its middle meets something, as a share of the way.
static btScalar FreeWay(Simulation& simulation, const BodyCore& body, const btVector3& way) {
  btVector3 low, high;
  body.getCollisionShape()->getAabb(btTransform::getIdentity(), low, high);
  const btVector3 half = (high - low) / 2;
  // The ball is so small that the body's surface is well inside of what stops it, and touches it in the next substep.
  const btScalar radius = half[half.minAxis()] / 2;
  // Slow loose things are looked at, too: a mesh is hollow, and what got through its surface would stay in there.
  const btScalar shortest = IsLoose(body) ? radius / 16 : radius;
  if (way.length2() < shortest * shortest) return 1;

  struct Finder : btBroadphaseAabbCallback {
    const Simulation& simulation;
    const BodyCore& body;
    btSphereShape ball;
    btTransform from;
    btVector3 way;
    btScalar share = 1;
    Finder(const Simulation& simulation, const BodyCore& body, btScalar radius, const btVector3& middle,
           const btVector3& way)
        : simulation(simulation), body(body), ball(radius), from(btQuaternion::getIdentity(), middle), way(way) {}

    bool process(const btBroadphaseProxy* proxy) override {
      const auto& other = *static_cast<const btCollisionObject*>(proxy->m_clientObject);
      if (&other == &body || !Simulation::ArePair(body, other)) return true;
      const btCollisionShape& shape = *other.getCollisionShape();
      if (!shape.isCompound()) {
        Look(shape, other.getWorldTransform());
      } else {
        const auto& pieces = static_cast<const btCompoundShape&>(shape);
        for (int i = 0; i < pieces.getNumChildShapes(); ++i)
          Look(*pieces.getChildShape(i), other.getWorldTransform() * pieces.getChildTransform(i));
      }
      return true;
    }
    void Look(const btCollisionShape& shape, const btTransform& place) {
      const auto* piece = static_cast<const Collider*>(shape.getUserPointer());
      const auto MayTouch = [&](const Collider* own) { return !own->IsTrigger() && simulation.MayTouch(*own, *piece); };
      if (!piece || std::ranges::none_of(body.colliders, MayTouch)) return;
      if (const auto hit = TestSweep(ball, from, way, shape, place)) share = std::min(share, hit->share);
    }
  } finder(simulation, body, radius, body.getInterpolationWorldTransform() * ((low + high) / 2), way);
  finder.ball.getAabb(finder.from, low, high);
  btVector3 lowEnd = low + way, highEnd = high + way;
  lowEnd.setMin(low);
  highEnd.setMax(high);
  simulation.Tree().aabbTest(lowEnd, highEnd, finder);
  return finder.share;
}

void Simulation::integrateTransforms(btScalar seconds) {
  stopped.clear();
  for (BodyCore* body : bodies) {
    if (body->body.detection == Detection::Discrete || !body->isActive() || !body->IsMovable()) continue;
    // Since the last substep the solver has pressed it out of what it was in, and not always to the right side.
    const btVector3 before = body->getInterpolationWorldTransform().getOrigin();
    const btVector3 way = body->getWorldTransform().getOrigin() - before + body->getLinearVelocity() * seconds;
    const btScalar share = FreeWay(*this, *body, way);
    if (share < 1) stopped.emplace_back(body, before + way * share);
  }
  btDiscreteDynamicsWorld::integrateTransforms(seconds);
  for (const auto& [body, place] : stopped) {
    btTransform pose = body->getWorldTransform();
    pose.setOrigin(place);
    body->setCenterOfMassTransform(pose);
  }
}
