#pragma once
#include <unordered_map>

#include "engine/physics/ColliderCore.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SoftSolver.h"
#include "engine/physics/Touches.h"

class JointCore;

/// Decides which pairs of collision objects are looked at closely.
struct Dispatcher : btCollisionDispatcher {
  using btCollisionDispatcher::btCollisionDispatcher;
  bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override;
};

/// Bullet's helpers, as a base class, so that they exist before Bullet's world and outlive it.
struct SimulationParts {
  btDefaultCollisionConfiguration configuration;
  Dispatcher dispatcher{&configuration};
  btDbvtBroadphase tree;
  SoftSolver solver;
};

/// Bullet's world, kept in step with our objects.
class Simulation : private SimulationParts, public btDiscreteDynamicsWorld {
 public:
  explicit Simulation(Physics& physics);
  ~Simulation() override;

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Refit(Collider& collider);
  void Add(Body& body);
  void Remove(Body& body);
  void Add(Joint& joint);
  void Remove(Joint& joint);

  /// Some body needs its shape built before anything looks at it.
  void NeedShapes() { hasShapes = false; }
  /// Looks for the partners of a collision object anew, because a rule about them has changed.
  void ForgetPairs(btCollisionObject& object);
  /// The same when the simulation next settles: rules come in hundreds.
  void ForgetPairs(ColliderCore& core);
  /// Whether two colliders may touch, by their layers and by who ignores whom.
  bool MayTouch(const Collider& a, const Collider& b) const;
  /// Whether it is worth looking at two collision objects, of which some pieces may touch.
  static bool ArePair(const btCollisionObject& a, const btCollisionObject& b);

  /// Brings everything to where the game has put it, and makes it what the game has made it.
  void Settle();
  void Step(btScalar seconds);
  /// Puts the objects of smooth bodies back by a part of the last step, or, with 1, to where the bodies are.
  void GivePoses(btScalar share);

  btDbvtBroadphase& Tree() { return tree; }
  const std::vector<BodyCore*>& Bodies() const { return bodies; }

 private:
  /// An object that carries parts of physics.
  struct Site {
    BodyCore* body = nullptr;
    std::vector<Collider*> colliders;
  };

  Site& Watch(Object& object);
  void Unwatch(Object& object);
  BodyCore* BodyAbove(const Object& object) const;
  void House(ColliderCore& core);
  void Unhouse(ColliderCore& core);
  void Place(ColliderCore& core);
  void Follow(const Object& object, const Site& site);
  void WakeAround(const btCollisionObject& object);
  void Refresh(Joint& joint);
  void Disconnect(Joint& joint);
  void predictUnconstraintMotion(btScalar seconds) override;
  void createPredictiveContacts(btScalar) override {}  // only Bullet's own sweeps need them
  void solveConstraints(btContactSolverInfo& info) override;
  void updateAabbs() override;
  void integrateTransforms(btScalar seconds) override;

  Physics& physics;
  std::vector<BodyCore*> bodies;  // those of parents first
  std::vector<Joint*> joints;
  std::unordered_map<const Object*, Site> sites;         // only looked up, never walked through
  std::vector<const Object*> moved;                      // what the game has moved; the objects put themselves here
  std::vector<ColliderCore*> newRules;                   // whose partners have to be found anew
  std::vector<std::pair<BodyCore*, btVector3>> stopped;  // fast bodies, and where something is in their way
  Touches touches{*this};
  btVector3 gravity{0, 0, 0};
  bool isSorted = true, hasShapes = true, hasBounds = false;
};
