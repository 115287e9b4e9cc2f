#include "engine/physics/BodyCore.h"

#include "engine/base/Log.h"
#include "engine/physics/ColliderCore.h"
#include "engine/physics/JointCore.h"
#include "engine/physics/Simulation.h"

/// Lighter bodies, and ones that are easier to spin, would be thrown about by rounding errors.
static constexpr float leastMass = 1e-3f;
static constexpr btScalar leastRadius = 0.02;  // of gyration, in metres
static constexpr btScalar bareRadius = 0.1;    // the same of a body without colliders

static btEmptyShape noShape;

BodyCore::BodyCore(Body& body)
    : btRigidBody(1, nullptr, &noShape, btVector3(1, 1, 1)), body(body), fromObject(btTransform::getIdentity()) {
  setFlags(getFlags() | BT_DISABLE_WORLD_GRAVITY);
  setUserPointer(this);
}

BodyCore& BodyCore::Settled() {
  if (simulation) simulation->Settle();
  return *this;
}

bool BodyCore::Accepts(bool isFinite, const char* what) {
  if (!isFinite && !std::exchange(hasComplained, true))
    Log::Error("The body of \"" + body.object->name + "\" was given a " + what + " that is not a number.");
  return isFinite;
}

void BodyCore::Repair(float& field, float before, const char* what) {
  if (!Accepts(std::isfinite(field), what)) field = std::max(before, 0.f);
}

// --- where it is

btVector3 BodyCore::FromObject(Vector3 point) const {
  return fromObject * ToBullet(body.object->Scale() * point);
}

Vector3 BodyCore::ToObject(const btVector3& point) const {
  return Pose{{}, {}, body.object->Scale()}.Inward(FromBullet(fromObject.invXform(point)));
}

void BodyCore::PutAt(const btTransform& pose) {
  setWorldTransform(pose);
  setInterpolationWorldTransform(pose);
  updateInertiaTensor();
}

bool BodyCore::TakePose() {
  const Pose& pose = body.object->WorldPose();
  if (!Accepts(pose.position, "place") || !Accepts(pose.rotation, "rotation")) {
    isMoving = true;
    GivePose();  // back to where it was
    NotePose();
    return true;
  }
  last = ToBullet(pose.position, pose.rotation);
  PutAt(last * fromObject.inverse());
  NotePose();
  hasTarget = false;
  forceActivationState(ACTIVE_TAG);
  setDeactivationTime(0);
  return true;
}

bool BodyCore::FollowObject() {
  const Pose &local = body.object->LocalPose(), &world = body.object->WorldPose();
  const bool isCarried = local.position == seen.local.position && local.rotation == seen.local.rotation;
  if (isCarried && world.position == seen.world.position && world.rotation == seen.world.rotation) {
    NotePose();
    return false;
  }
  if (!isCarried || !isMoving || !world.position.IsFinite()) return TakePose();
  const btTransform way =
      ToBullet(world.position, world.rotation) * ToBullet(seen.world.position, seen.world.rotation).inverse();
  last = way * last;
  PutAt(way * getWorldTransform());
  NotePose();
  activate();
  return true;
}

void BodyCore::GivePose(btScalar share) {
  if (!isMoving || (share < 1 && !body.isSmooth)) return;
  btTransform pose = ObjectPose();
  if (share < 1) {
    pose.setOrigin(last.getOrigin().lerp(pose.getOrigin(), share));
    pose.setRotation(last.getRotation().slerp(pose.getRotation(), share));
  }
  const Ref<Object> parent = body.object->Parent();
  const Pose seat = parent == nullptr ? Pose{} : parent->WorldPose();
  body.object->SetLocalPose({seat.Inward(FromBullet(pose.getOrigin())),
                             seat.rotation.Inverse() * FromBullet(pose.getRotation()), body.object->LocalPose().scale});
}

void BodyCore::WakeJoined() {
  for (JointCore* joint : joints) {
    joint->own.activate();
    if (joint->connected) joint->connected->activate();
  }
}

void BodyCore::MoveTo(Vector3 position, Quaternion rotation) {
  if (!Accepts(position, "place") || !Accepts(rotation, "rotation")) return;
  target = ToBullet(position, rotation) * fromObject.inverse();
  hasTarget = true;
}

// --- what it is

void BodyCore::TakeFields() {
  Repair(body.mass, applied.mass, "mass");
  Repair(body.drag, applied.drag, "drag");
  Repair(body.angularDrag, applied.angularDrag, "drag");
  const Vector3 size = body.object->Scale();
  const bool isHeld = body.isKinematic || size.x == 0 || size.y == 0 || size.z == 0;
  if (body.mass != applied.mass || isHeld != applied.isHeld) {
    body.mass = std::max(body.mass, leastMass);
    const bool isSwitched = isHeld != applied.isHeld;
    if (!hasOwnInertia && applied.mass > 0) moments *= body.mass / applied.mass;
    applied.mass = body.mass;
    applied.isHeld = isHeld;
    TakeMass();
    if (isSwitched) simulation->ForgetPairs(*this);
  }
  if (body.drag != applied.drag || body.angularDrag != applied.angularDrag) {
    applied.drag = body.drag;
    applied.angularDrag = body.angularDrag;
    setDamping(1 - std::exp(-std::max(body.drag, 0.f)), 1 - std::exp(-std::max(body.angularDrag, 0.f)));
  }
  if (body.lockedPosition != applied.lockedPosition || body.lockedRotation != applied.lockedRotation) {
    const auto Factor = [](AxisLocks locks) { return btVector3(!locks.x, !locks.y, !locks.z); };
    const btVector3 moving = Factor(body.lockedPosition), turning = Factor(body.lockedRotation);
    applied.lockedPosition = body.lockedPosition;
    applied.lockedRotation = body.lockedRotation;
    // What is under way or asked for along a locked axis ends here.
    setLinearVelocity(getLinearVelocity() * moving);
    setAngularVelocity(getAngularVelocity() * turning);
    applyCentralForce(getTotalForce() * moving - getTotalForce());
    applyTorque(getTotalTorque() * turning - getTotalTorque());
    setLinearFactor(moving);
    setAngularFactor(turning);
    activate();
  }
}

void BodyCore::TakeMass() {
  setMassProps(applied.isHeld ? 0 : applied.mass, applied.isHeld ? btVector3(0, 0, 0) : moments);
  int flags = getCollisionFlags() & ~(CF_STATIC_OBJECT | CF_KINEMATIC_OBJECT);
  setCollisionFlags(applied.isHeld ? flags | CF_KINEMATIC_OBJECT : flags);
  updateInertiaTensor();
  forceActivationState(ACTIVE_TAG);
}

void BodyCore::DropShape() {
  setCollisionShape(&noShape);
  pieces.reset();
  needsShape = true;
  if (simulation) simulation->NeedShapes();
}

void BodyCore::BuildShape() {
  needsShape = false;
  std::vector<Collider*> solids;
  for (Collider* collider : colliders)
    if (!collider->IsTrigger()) solids.push_back(collider);
  Weigh(solids);
  SetFrame();
  if (solids.empty()) return;
  if (solids.size() == 1 && !hasOwnCentre && !hasOwnInertia) {
    setCollisionShape(ColliderCore::Of(*solids[0]).shape.get());
    return;
  }
  pieces = std::make_unique<btCompoundShape>();
  for (Collider* solid : solids) {
    const ColliderCore& core = ColliderCore::Of(*solid);
    pieces->addChildShape(fromObject * core.place, core.shape.get());
  }
  setCollisionShape(pieces.get());
}

/// Spreads the mass evenly over the solids, as far as nobody has set centre and inertia.
void BodyCore::Weigh(const std::vector<Collider*>& solids) {
  if (hasOwnCentre && hasOwnInertia) return;
  const btScalar mass = applied.mass;
  btVector3 middle(0, 0, 0), spins = btVector3(1, 1, 1) * (mass * bareRadius * bareRadius);
  btQuaternion axes(0, 0, 0, 1);
  if (solids.size() == 1) {
    const ColliderCore& core = ColliderCore::Of(*solids[0]);
    middle = core.place.getOrigin();
    axes = core.place.getRotation();
    core.shape->calculateLocalInertia(mass, spins);
  } else if (!solids.empty()) {
    btCompoundShape whole(false);
    std::vector<btScalar> masses;
    btScalar volume = 0;
    for (const Collider* solid : solids) volume += ColliderCore::Of(*solid).Volume();
    for (const Collider* solid : solids) {
      const ColliderCore& core = ColliderCore::Of(*solid);
      whole.addChildShape(core.place, core.shape.get());
      masses.push_back(mass * core.Volume() / volume);
    }
    btTransform principal;
    whole.calculatePrincipalAxisTransform(masses.data(), principal, spins);
    middle = principal.getOrigin();
    axes = principal.getRotation();
  }
  const btScalar least = mass * leastRadius * leastRadius;
  if (!hasOwnCentre) centre = middle;
  if (!hasOwnInertia) {
    moments = btVector3(std::max(spins.x(), least), std::max(spins.y(), least), std::max(spins.z(), least));
    turn = axes;
  }
}

/// Moves the rigid body's origin and axes to those of its weight, while the object stays where it is.
void BodyCore::SetFrame() {
  const btTransform object = ObjectPose();
  const btTransform weight(turn, centre);
  const btVector3 before = getWorldTransform().getOrigin();
  fromObject = weight.inverse();
  PutAt(object * weight);
  setLinearVelocity(getVelocityInLocalPoint(getWorldTransform().getOrigin() - before));
  TakeMass();
}

void BodyCore::SetCentre(Vector3 place) {
  if (!Accepts(place, "centre of mass")) return;
  centre = ToBullet(place);
  hasOwnCentre = true;
  DropShape();
}
void BodyCore::ResetCentre() {
  hasOwnCentre = false;
  DropShape();
}

void BodyCore::SetInertia(const Inertia& inertia) {
  if (!Accepts(inertia.moments, "inertia") || !Accepts(inertia.rotation, "inertia")) return;
  moments = ToBullet(inertia.moments);
  turn = ToBullet(inertia.rotation.Normalized());
  hasOwnInertia = true;
  DropShape();
}
void BodyCore::ResetInertia() {
  hasOwnInertia = false;
  DropShape();
}

// --- in each step

void BodyCore::BeginStep(const btVector3& gravity, btScalar seconds) {
  last = ObjectPose();
  start = getWorldTransform();
  isMoving = hasTarget || (isActive() && !isKinematicObject());
  if (isKinematicObject()) {
    btVector3 speed(0, 0, 0), spin(0, 0, 0);
    if (hasTarget) btTransformUtil::calculateVelocity(start, target, seconds, speed, spin);
    setLinearVelocity(speed);
    setAngularVelocity(spin);
    setInterpolationLinearVelocity(speed);
    setInterpolationAngularVelocity(spin);
    if (hasTarget) {
      forceActivationState(ACTIVE_TAG);
      if (!speed.fuzzyZero() || !spin.fuzzyZero()) WakeJoined();
    }
    return;
  }
  if (!isActive()) return;
  setInterpolationLinearVelocity(getLinearVelocity());  // the game may have changed it
  setInterpolationAngularVelocity(getAngularVelocity());
  if (body.usesGravity) applyCentralForce(gravity * applied.mass);
  const btScalar torque = getTotalTorque().length();
  if (torque > body.maxTorque) applyTorque(getTotalTorque() * (body.maxTorque / torque - 1));
}

void BodyCore::BeginSubstep(btScalar share) {
  if (!hasTarget) return;
  const btTransform now(start.getRotation().slerp(target.getRotation(), share),
                        start.getOrigin().lerp(target.getOrigin(), share));
  PutAt(now);
  if (share == 1) hasTarget = false;
}

/// The caps cut the result of the solver. Cutting before it would limit the torque that a creature can use instead, by
/// an amount that depends on the length of the substep, and fallen ones would stay down.
void BodyCore::CapSpeeds() {
  // Far beyond all that is thrown or falls. Bodies that got into each other are pressed apart at any speed, and by
  // hitting the next ones would grow so fast that nothing could be computed any more.
  static constexpr btScalar maxSpeed = 150;
  const btScalar spin = getAngularVelocity().length(), speed = getLinearVelocity().length();
  if (spin > body.maxSpin) setAngularVelocity(getAngularVelocity() * (body.maxSpin / spin));
  if (speed > maxSpeed && IsMovable()) setLinearVelocity(getLinearVelocity() * (maxSpeed / speed));
}

void BodyCore::EndStep() {
  const btVector3 &place = getWorldTransform().getOrigin(), speed = getLinearVelocity();
  if (Accepts(FromBullet(place).IsFinite() && std::isfinite(float(speed.length2())), "push")) return;
  setLinearVelocity({0, 0, 0});
  setAngularVelocity({0, 0, 0});
  PutAt(last * fromObject.inverse());
}
