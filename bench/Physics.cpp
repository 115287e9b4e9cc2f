// What jointed creatures cost: one beside the same in bare Bullet, and many at once.
#include <btBulletDynamicsCommon.h>

#include <cstdio>

#include "Creature.h"
#include "ThreadTime.h"

/// The bodies and joints of a creature as somebody would make them with Bullet alone.
class BareCreature {
 public:
  explicit BareCreature(const Creature& creature) {
    world.setGravity({0, -29.43f, 0});
    world.getSolverInfo().m_numIterations = 8;
    AddBox({0, -5, 0}, {100, 5, 100}, 0, 2, 1);
    for (Body* body : creature.bodies) {
      const Vector3 half = body->object->Get<BoxCollider>()->Shape().half;
      AddBox(ToBullet(body->Position()), ToBullet(half), body->mass, 1, 2);
    }
    for (Joint* joint : creature.joints) Join(creature, *joint);
  }
  ~BareCreature() {
    for (auto& joint : joints) world.removeConstraint(joint.get());
    for (auto& body : bodies) world.removeRigidBody(body.get());
  }

  void Step() { world.stepSimulation(0.02f, 4, 0.005f); }
  double Height() const { return bodies[1]->getWorldTransform().getOrigin().y(); }

 private:
  static btVector3 ToBullet(Vector3 v) { return {v.x, v.y, v.z}; }

  void AddBox(const btVector3& place, const btVector3& half, btScalar mass, int group, int mask) {
    shapes.push_back(std::make_unique<btBoxShape>(half));
    btVector3 inertia(0, 0, 0);
    if (mass > 0) shapes.back()->calculateLocalInertia(mass, inertia);
    bodies.push_back(std::make_unique<btRigidBody>(mass, nullptr, shapes.back().get(), inertia));
    bodies.back()->setWorldTransform(btTransform(btQuaternion::getIdentity(), place));
    bodies.back()->setActivationState(DISABLE_DEACTIVATION);
    world.addRigidBody(bodies.back().get(), group, mask);
  }

  void Join(const Creature& creature, const Joint& joint) {
    const auto Find = [&](const Ref<Body>& body) -> btRigidBody& {
      return *bodies[1 + (std::ranges::find(creature.bodies, body.Get()) - creature.bodies.begin())];
    };
    btRigidBody &own = Find(joint.object->Get<Body>()), &other = Find(joint.settings.connected);
    const btTransform at(btQuaternion::getIdentity(), ToBullet(joint.Anchor()));
    auto made = std::make_unique<btGeneric6DofSpring2Constraint>(other, own, other.getWorldTransform().inverse() * at,
                                                                 own.getWorldTransform().inverse() * at);
    made->setLinearLowerLimit({0, 0, 0});
    made->setLinearUpperLimit({0, 0, 0});
    const btScalar degree = SIMD_PI / 180, bend = joint.settings.highAngularXLimit.limit * degree,
                   rest = joint.settings.angularYLimit.limit * degree;
    made->setAngularLowerLimit({-rest, -rest, -bend});
    made->setAngularUpperLimit({rest, rest, bend});
    for (int i = 3; i < 6; ++i) {
      made->enableSpring(i, true);
      made->setStiffness(i, joint.settings.angularXDrive.spring);
      made->setDamping(i, joint.settings.angularXDrive.damper);
    }
    world.addConstraint(made.get(), true);
    joints.push_back(std::move(made));
  }

  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase tree;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&dispatcher, &tree, &solver, &configuration};
  std::vector<std::unique_ptr<btCollisionShape>> shapes;
  std::vector<std::unique_ptr<btRigidBody>> bodies;
  std::vector<std::unique_ptr<btTypedConstraint>> joints;
};

/// Microseconds of the processor that each of some calls takes; the best of many rounds, as other programs disturb.
static std::vector<double> Measure(const std::vector<std::function<void()>>& calls) {
  const auto Now = [] { return BusyMilliseconds() * 1e3; };
  std::vector<double> best(calls.size(), 1e9);
  for (int round = 0; round < 300; ++round)
    for (size_t i = 0; i < calls.size(); ++i) {
      const double start = Now();
      for (int k = 0; k < 3; ++k) calls[i]();
      best[i] = std::min(best[i], (Now() - start) / 3);
    }
  return best;
}

struct Herd {
  World world;
  std::vector<std::unique_ptr<Creature>> creatures;

  Herd(int count, const Build& build) {
    AddFloor(world);
    for (int i = 0; i < count; ++i)
      creatures.push_back(std::make_unique<Creature>(world, build, Vector3{i % 5 * 6.f, 0, i / 5 * 6.f}, 0.f));
  }
  void Step() {
    for (const auto& creature : creatures) {
      for (Body* body : creature->bodies) body->Wake();
      creature->CarryWeight();
    }
    world.Tick(0.02f);
  }
};

int main() {
  Herd one(1, {.isSimple = true}), twenty(20, {}), sleeping(20, {});
  BareCreature bare(*one.creatures[0]);
  for (int i = 0; i < 100; ++i) one.Step(), bare.Step(), twenty.Step();
  for (int i = 0; i < 500; ++i) sleeping.world.Tick(0.02f);

  const std::vector<double> times =
      Measure({[&] { one.Step(); }, [&] { bare.Step(); }, [&] { twenty.Step(); }, [&] { sleeping.world.Tick(0.02f); }});
  std::printf("A creature of %zu bodies: %.0f us a step; in bare Bullet: %.0f us; ratio %.2f (heights %.2f and %.2f)\n",
              one.creatures[0]->bodies.size(), times[0], times[1], times[0] / times[1],
              one.creatures[0]->bodies[0]->Position().y, bare.Height());
  std::printf("20 awake creatures of %zu bodies: %.2f ms a step; asleep: %.3f ms\n", twenty.creatures[0]->bodies.size(),
              times[2] / 1000, times[3] / 1000);
}
