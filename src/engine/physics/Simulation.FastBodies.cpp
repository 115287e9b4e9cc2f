// Keeps fast bodies from passing through thin things.
#include "engine/physics/Simulation.h"
#include "engine/physics/JointCore.h"
#include "engine/physics/ShapeTests.h"

/// A thing of its own, also in a hand or mouth: these bring the joint that holds it. A limb has one itself.
static bool IsLoose(const BodyCore& body) {
  return std::ranges::none_of(body.joints, [&](const JointCore* joint) { return &joint->own == &body; });
}

/// How far a body gets before the ball in its middle meets something, as a share of its way: where it was pressed, and
/// then its flight.
static btScalar FreeWay(Simulation& simulation, const BodyCore& body, const btVector3& press, const btVector3& flight) {
  btVector3 low, high;
  body.getCollisionShape()->getAabb(btTransform::getIdentity(), low, high);
  const btVector3 half = (high - low) / 2;
  // The ball is so small that the body's surface is well inside of what stops it, and touches it in the next substep.
  const btScalar radius = half[half.minAxis()] / 2;
  const btVector3 way = press + flight;
  const bool isFast = flight.length2() >= radius * radius;
  // Slow loose things are looked at, too: a mesh is hollow, and what got through its surface would stay in there.
  if (!isFast && (!IsLoose(body) || way.length() < radius / 16)) return 1;

  struct Finder : btBroadphaseAabbCallback {
    const Simulation& simulation;
    const BodyCore& body;
    btSphereShape ball, middle{0.001};
    btTransform from;
    btVector3 way;
    bool isFast;
    btScalar share = 1;
    Finder(const Simulation& simulation, const BodyCore& body, btScalar radius, const btVector3& start,
           const btVector3& way, bool isFast)
        : simulation(simulation),
          body(body),
          ball(radius),
          from(btQuaternion::getIdentity(), start),
          way(way),
          isFast(isFast) {}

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
      if (!isFast && shape.isConvex()) return;  // it presses out what got in, which must not be held up by the next one
      const auto* piece = static_cast<const Collider*>(shape.getUserPointer());
      const auto MayTouch = [&](const Collider* own) { return !own->IsTrigger() && simulation.MayTouch(*own, *piece); };
      if (!piece || std::ranges::none_of(body.colliders, MayTouch)) return;
      const auto hit = TestSweep(ball, from, way, shape, place);
      const auto IsInside = [&] { return TestOverlap(middle, from, shape, place).has_value(); };  // and has to get out
      if (hit && hit->share < share && !IsInside()) share = hit->share;
    }
  } finder(simulation, body, radius, body.getInterpolationWorldTransform() * ((low + high) / 2), way, isFast);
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
    const btVector3 press = body->getWorldTransform().getOrigin() - before;
    const btVector3 flight = body->getLinearVelocity() * seconds;
    const btScalar share = FreeWay(*this, *body, press, flight);
    if (share < 1) stopped.emplace_back(body, before + (press + flight) * share);
  }
  btDiscreteDynamicsWorld::integrateTransforms(seconds);
  for (const auto& [body, place] : stopped) {
    btTransform pose = body->getWorldTransform();
    pose.setOrigin(place);
    body->setCenterOfMassTransform(pose);
  }
}
