#include "engine/physics/Simulation.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>

#include "engine/physics/JointCore.h"
#include "engine/scene/World.h"

static constexpr int substeps = 4, iterations = 8;  // four short steps hold a creature up better than one long one

// --- who touches whom

static bool IsBody(const btCollisionObject& object) {
  return object.getInternalType() == btCollisionObject::CO_RIGID_BODY;
}

static bool AreJoined(const BodyCore& a, const BodyCore& b) {
  return std::ranges::any_of(a.joints, [&](const JointCore* joint) {
    return !joint->joint.settings.enableCollision && (&joint->own == &b || joint->connected == &b);
  });
}

bool Simulation::MayTouch(const Collider& a, const Collider& b) const {
  return physics.DoMeet(a.object->layer, b.object->layer) && !physics.DoesIgnore(a, b);
}

/// A body of several pieces is judged piece by piece, when it comes near something.
static bool MayPiecesTouch(const btCollisionShape* a, const btCollisionShape* b) {
  const auto* first = static_cast<const Collider*>(a->getUserPointer());
  const auto* second = static_cast<const Collider*>(b->getUserPointer());
  if (!first || !second) return true;
  const Simulation* simulation = ColliderCore::Of(*first).simulation;
  return !simulation || simulation->MayTouch(*first, *second);
}

/// Whether something holds for the colliders of all pieces of a shape. It does not for a shape without any.
static bool AllPieces(const btCollisionShape& shape, const auto& holds) {
  if (!shape.isCompound())
    return shape.getUserPointer() && holds(*static_cast<const Collider*>(shape.getUserPointer()));
  const auto& pieces = static_cast<const btCompoundShape&>(shape);
  for (int i = 0; i < pieces.getNumChildShapes(); ++i)
    if (!AllPieces(*pieces.getChildShape(i), holds)) return false;
  return true;
}

bool Simulation::ArePair(const btCollisionObject& a, const btCollisionObject& b) {
  if (a.isStaticOrKinematicObject() && b.isStaticOrKinematicObject()) return false;
  if (!a.hasContactResponse() || !b.hasContactResponse()) return false;
  if (IsBody(a) && IsBody(b) && AreJoined(static_cast<const BodyCore&>(a), static_cast<const BodyCore&>(b)))
    return false;
  return !AllPieces(*a.getCollisionShape(), [&](const Collider& own) {
    return AllPieces(*b.getCollisionShape(),
                     [&](const Collider& other) { return ColliderCore::Of(own).Ignores(other); });
  });
}

/// Judges once whether two objects that come near each other are a pair at all.
static struct PairFilter : btOverlapFilterCallback {
  bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
    return Simulation::ArePair(*static_cast<btCollisionObject*>(a->m_clientObject),
                               *static_cast<btCollisionObject*>(b->m_clientObject));
  }
} pairFilter;

/// Layers are looked at each time, because the game may change them at any time.
bool Dispatcher::needsCollision(const btCollisionObject* a, const btCollisionObject* b) {
  if (!a->isActive() && !b->isActive()) return false;
  return MayPiecesTouch(a->getCollisionShape(), b->getCollisionShape());
}

// --- the world

Simulation::Simulation(Physics& physics)
    : btDiscreteDynamicsWorld(&dispatcher, &tree, &solver, &configuration), physics(physics) {
  gCompoundChildShapePairCallback = MayPiecesTouch;
  gCompoundCompoundChildShapePairCallback = MayPiecesTouch;
  getPairCache()->setOverlapFilterCallback(&pairFilter);
  setForceUpdateAllAabbs(false);
  tree.setVelocityPrediction(0.2);  // what moves gets room in the tree for some substeps, a fifth of its size ahead
  getDispatchInfo().m_useContinuous = false;
  btContactSolverInfo& info = getSolverInfo();
  info.m_numIterations = iterations;
  info.m_minimumSolverBatchSize = 1;
  info.m_restitutionVelocityThreshold = 1;
  // Friction can only start from that of the last substep when its directions stay the same.
  info.m_solverMode = SOLVER_SIMD | SOLVER_USE_WARMSTARTING | SOLVER_USE_2_FRICTION_DIRECTIONS |
                      SOLVER_ENABLE_FRICTION_DIRECTION_CACHING | SOLVER_DISABLE_VELOCITY_DEPENDENT_FRICTION_DIRECTION;
}

Simulation::~Simulation() = default;

void Simulation::ForgetPairs(btCollisionObject& object) {
  if (!object.getBroadphaseHandle()) return;
  btVector3 low, high;
  object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
  tree.destroyProxy(object.getBroadphaseHandle(), &dispatcher);
  object.setBroadphaseHandle(tree.createProxy(low, high, 0, &object, 0, 0, &dispatcher));
}

void Simulation::ForgetPairs(ColliderCore& core) {
  if (core.simulation && !std::exchange(core.hasNewRules, true)) newRules.push_back(&core);
}

void Simulation::WakeAround(const btCollisionObject& object) {
  struct Waker : btBroadphaseAabbCallback {
    bool process(const btBroadphaseProxy* proxy) override {
      static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
      return true;
    }
  } waker;
  const btVector3 reach(0.02, 0.02, 0.02);
  if (const btBroadphaseProxy* proxy = object.getBroadphaseHandle())
    tree.aabbTest(proxy->m_aabbMin - reach, proxy->m_aabbMax + reach, waker);
}

// --- objects that carry parts of physics

Simulation::Site& Simulation::Watch(Object& object) {
  object.ReportMoves(&moved);
  object.WorldPose();  // from now on the next move counts
  return sites[&object];
}

void Simulation::Unwatch(Object& object) {
  const auto site = sites.find(&object);
  if (site->second.body || !site->second.colliders.empty()) return;
  object.ReportMoves(nullptr);
  std::erase(moved, &object);
  sites.erase(site);
}

BodyCore* Simulation::BodyAbove(const Object& object) const {
  for (const Object* place = &object; place; place = place->Parent().Get())
    if (const auto site = sites.find(place); site != sites.end() && site->second.body) return site->second.body;
  return nullptr;
}

void Simulation::Add(Collider& collider) {
  ColliderCore& core = ColliderCore::Of(collider);
  core.simulation = this;
  Watch(*collider.object).colliders.push_back(&collider);
  House(core);
}

void Simulation::Remove(Collider& collider) {
  ColliderCore& core = ColliderCore::Of(collider);
  const auto ended = touches.Forget(collider);
  Unhouse(core);
  core.simulation = nullptr;
  if (std::exchange(core.hasNewRules, false)) std::erase(newRules, &core);
  std::erase(sites[collider.object].colliders, &collider);
  Unwatch(*collider.object);
  Touches::Tell(ended);
}

void Simulation::Refit(Collider& collider) {
  ColliderCore& core = ColliderCore::Of(collider);
  Unhouse(core);
  House(core);
}

void Simulation::House(ColliderCore& core) {
  core.body = BodyAbove(*core.collider.object);
  core.Fit();
  if (core.body) core.body->colliders.push_back(&core.collider);
  if (core.body && !core.collider.IsTrigger()) return core.body->DropShape();

  core.alone = std::make_unique<btCollisionObject>();
  btCollisionObject& alone = *core.alone;
  alone.setCollisionShape(core.shape.get());
  alone.setWorldTransform(core.WorldPlace());
  alone.forceActivationState(ISLAND_SLEEPING);
  if (core.collider.IsTrigger())
    alone.setCollisionFlags(alone.getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
  // It stands in the tree, but not in Bullet's list of objects, which is walked through in every substep.
  btVector3 low, high;
  core.shape->getAabb(alone.getWorldTransform(), low, high);
  alone.setBroadphaseHandle(tree.createProxy(low, high, 0, &alone, 0, 0, &dispatcher));
  if (core.collider.IsTrigger()) touches.AddTrigger(core);
  else WakeAround(alone);
}

void Simulation::Unhouse(ColliderCore& core) {
  if (core.alone) {
    if (core.collider.IsTrigger()) touches.RemoveTrigger(core);
    WakeAround(*core.alone);
    tree.destroyProxy(core.alone->getBroadphaseHandle(), &dispatcher);
    core.alone.reset();
  }
  if (core.body) {
    std::erase(core.body->colliders, &core.collider);
    if (!core.collider.IsTrigger()) core.body->DropShape();
    core.body = nullptr;
  }
}

void Simulation::Add(Body& body) {
  BodyCore& core = BodyCore::Of(body);
  core.simulation = this;
  Watch(*body.object).body = &core;
  core.TakePose();
  bodies.push_back(&core);
  isSorted = false;
  for (const Ref<Collider>& collider : body.object->GetAllBelow<Collider>())
    if (ColliderCore::Of(*collider).simulation && BodyAbove(*collider->object) == &core) Refit(*collider);
  core.TakeFields();
  core.BuildShape();
  addRigidBody(&core);
  for (Joint* joint : joints)
    if (!joint->core) Refresh(*joint);  // it may have waited for this body
}

void Simulation::Remove(Body& body) {
  BodyCore& core = BodyCore::Of(body);
  WakeAround(core);
  for (Joint* joint : joints)
    if (joint->core && (&joint->core->own == &core || joint->core->connected == &core)) Disconnect(*joint);
  removeRigidBody(&core);
  sites[body.object].body = nullptr;
  while (!core.colliders.empty()) Refit(*core.colliders.back());
  core.simulation = nullptr;
  std::erase(bodies, &core);
  Unwatch(*body.object);
}

void Simulation::Settle() {
  if (moved.empty() && hasShapes && newRules.empty()) return;
  // What is moved by that has its turn the next time: a body that is at no place would be moved for ever.
  const size_t count = moved.size();
  for (size_t i = 0; i < count; ++i) {
    const auto site = sites.find(moved[i]);
    if (site != sites.end()) Follow(*moved[i], site->second);
  }
  moved.erase(moved.begin(), moved.begin() + long(count));
  if (!std::exchange(hasShapes, true))
    for (BodyCore* body : bodies)
      if (body->NeedsShape()) {
        body->TakeFields();
        body->BuildShape();
        ForgetPairs(*body);
        body->activate();
      }
  for (ColliderCore* core : newRules) {
    core->hasNewRules = false;
    if (core->alone) ForgetPairs(*core->alone);
    else ForgetPairs(*core->body);
  }
  newRules.clear();
}

/// Whether the game has removed the joint alone. It is still there until the frame ends, and holds for one more step.
static bool IsTakenOff(Joint& joint) {
  return !Ref(&joint) && Ref(joint.object);
}

/// The game has moved the object or one above it, resized it or hung it elsewhere.
void Simulation::Follow(const Object& object, const Site& site) {
  object.WorldPose();  // from now on the next move counts
  if (site.body) {
    if (site.body->FollowObject()) {
      WakeAround(*site.body);  // where it was
      site.body->WakeJoined();
      updateSingleAabb(site.body);
      for (JointCore* core : site.body->joints)
        if (IsTakenOff(core->joint)) core->setEnabled(false);  // it would pull the body back to where it was
    }
    isSorted = false;
  }
  for (Collider* collider : std::vector(site.colliders)) {
    ColliderCore& core = ColliderCore::Of(*collider);
    if (BodyAbove(object) != core.body) {
      Refit(*collider);
    } else if (core.Fit()) {
      if (core.alone) Place(core);
      else core.body->DropShape();
    } else if (core.alone && core.body) {
      Place(core);
    }
  }
}

/// Puts scenery or a trigger where it belongs now.
void Simulation::Place(ColliderCore& core) {
  btCollisionObject& alone = *core.alone;
  if (!core.collider.IsTrigger()) WakeAround(alone);
  alone.setCollisionShape(core.shape.get());
  alone.setWorldTransform(core.WorldPlace());
  btVector3 low, high;
  core.shape->getAabb(alone.getWorldTransform(), low, high);
  tree.setAabb(alone.getBroadphaseHandle(), low, high, &dispatcher);
  if (core.collider.IsTrigger()) touches.FollowTrigger(core);
  else WakeAround(alone);
}

// --- joints

void Simulation::Add(Joint& joint) {
  Settle();
  joints.push_back(&joint);
  Refresh(joint);
}

void Simulation::Remove(Joint& joint) {
  Disconnect(joint);
  std::erase(joints, &joint);
}

void Simulation::Refresh(Joint& joint) {
  const Ref<Body>& wanted = joint.settings.connected;
  const bool isToWorld = wanted == Ref<Body>();
  BodyCore* connected = wanted ? &BodyCore::Of(*wanted) : nullptr;
  if (joint.core && joint.core->connected == connected && (connected || isToWorld)) return joint.core->Refresh();
  Disconnect(joint);
  const auto site = sites.find(joint.object);
  BodyCore* own = site == sites.end() ? nullptr : site->second.body;
  if (!own || connected == own || !(isToWorld || (connected && connected->simulation))) return;
  joint.core = std::make_unique<JointCore>(joint, *own, connected);
  addConstraint(joint.core.get());
  own->joints.push_back(joint.core.get());
  if (connected) connected->joints.push_back(joint.core.get());
  ForgetPairs(*own);
  own->activate();
  if (connected) connected->activate();
}

void Simulation::Disconnect(Joint& joint) {
  if (!joint.core) return;
  BodyCore& own = joint.core->own;
  removeConstraint(joint.core.get());
  for (BodyCore* body : {&own, joint.core->connected}) {
    if (!body) continue;
    body->activate();
    std::erase(body->joints, joint.core.get());
  }
  joint.core.reset();
  ForgetPairs(own);
}

// --- steps

void Simulation::Step(btScalar seconds) {
  Settle();
  for (Joint* joint : joints) Refresh(*joint);
  for (BodyCore* body : bodies) body->TakeFields();
  Settle();
  if (const btVector3 wanted = ToBullet(physics.gravity); physics.gravity.IsFinite() && wanted != gravity) {
    gravity = wanted;
    for (BodyCore* body : bodies) body->activate();
  }
  for (BodyCore* body : bodies) body->BeginStep(gravity, seconds);
  for (int i = 0; i < substeps; ++i) {
    for (BodyCore* body : bodies) body->BeginSubstep(btScalar(i) / substeps);
    internalSingleStepSimulation(seconds / substeps);
  }
  for (BodyCore* body : bodies) body->BeginSubstep(1);
  for (BodyCore* body : bodies) body->EndStep();
  clearForces();  // what was asked for since the last step has acted during all substeps
  for (Joint* joint : joints) {
    if (!joint->core) continue;
    if (joint->core->isBroken) joint->Remove();
    if (IsTakenOff(*joint)) joint->core->setEnabled(false);  // the frame may have more steps
    else joint->core->Project();
  }
  updateAabbs();  // for the casts of the game
  hasBounds = true;
  GivePoses(1);
  touches.Tell();
}

/// Bullet would also foresee where each body gets, asleep or not, which only its own sweeps need.
void Simulation::predictUnconstraintMotion(btScalar seconds) {
  for (BodyCore* body : bodies)
    if (body->isActive() && body->IsMovable()) body->applyDamping(seconds);
}

/// The first substep finds everything where the last step left it, or where Follow has put it since.
void Simulation::updateAabbs() {
  if (!std::exchange(hasBounds, false)) btDiscreteDynamicsWorld::updateAabbs();
}

void Simulation::solveConstraints(btContactSolverInfo& info) {
  btDiscreteDynamicsWorld::solveConstraints(info);
  touches.NoteContacts(dispatcher);
  for (BodyCore* body : bodies) body->CapSpeeds();
}

void Simulation::GivePoses(btScalar share) {
  if (!std::exchange(isSorted, true)) {  // a parent has to be moved before its children
    for (BodyCore* body : bodies) {
      body->depth = 0;
      for (Ref<Object> above = body->body.object; above; above = above->Parent()) ++body->depth;
    }
    std::ranges::stable_sort(bodies, {}, &BodyCore::depth);
  }
  for (BodyCore* body : bodies) body->GivePose(share);
  for (const Object* object : moved) object->WorldPose();  // these are our own moves, not the game's
  moved.clear();
  for (BodyCore* body : bodies) body->NotePose();
  if (share == 1)
    for (BodyCore* body : bodies)
      if (body->isActive())
        for (Collider* collider : body->colliders)
          if (collider->IsTrigger()) Place(ColliderCore::Of(*collider));
}
