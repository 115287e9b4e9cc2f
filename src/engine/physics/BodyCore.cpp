#include "engine/physics/BodyCore.h"

#include "engine/base/Log.h"
#include "engine/physics/ColliderCore.h"
#include "engine/physics/Simulation.h"

/// Lighter bodies, and ones that are easier to spin, would be thrown about by rounding errors.
static constexpr float leastMass = 1e-3f;
static constexpr btScalar leastRadius = 0.02;  // of gyration, in metres

static btEmptyShape noShape;

BodyCore::BodyCore(Body& body)
    : btRigidBody(1, nullptr, &noShape, btVector3(1, 1, 1)), body(body), fromObject(btTransform::getIdentity()) {
  setFlags(getFlags() | BT_DISABLE_WORLD_GRAVITY);
  setUserPointer(this);
}

bool BodyCore::Accepts(bool isFinite, const char* what) {
  if (!isFinite && !std::exchange(hasComplained, true))
    Log::Error("The body of \"" + body.object->name + "\" was given a " + what + " that is not a number.");
  return isFinite;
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

void BodyCore::TakePose() {
  const Pose& pose = body.object->WorldPose();
  const Quaternion& q = pose.rotation;
  if (!Accepts(pose.position, "place") || !Accepts(std::isfinite(q.x + q.y + q.z + q.w), "rotation")) {
    isMoving = true;  // so that the object is put back
    return;
  }
  last = ToBullet(pose.position, q);
  PutAt(last * fromObject.inverse());
  hasTarget = false;
  forceActivationState(ACTIVE_TAG);
  setDeactivationTime(0);
}

void BodyCore::GivePose(btScalar share) {
  if (!isMoving || (share < 1 && !body.isSmooth)) return;
  btTransform pose = ObjectPose();
  if (share < 1) {
    pose.setOrigin(last.getOrigin().lerp(pose.getOrigin(), share));
    pose.setRotation(last.getRotation().slerp(pose.getRotation(), share));
  }
  body.object->SetPosition(FromBullet(pose.getOrigin()));
  body.object->SetRotation(FromBullet(pose.getRotation()));
}

void BodyCore::MoveTo(Vector3 position, Quaternion rotation) {
  if (!Accepts(position, "place") || !Accepts(std::isfinite(AngleBetween(rotation, {})), "rotation")) return;
  target = ToBullet(position, rotation) * fromObject.inverse();
  hasTarget = true;
}

// --- what it is

void BodyCore::TakeFields() {
  if (body.mass != applied.mass || body.isKinematic != applied.isKinematic) {
    if (!(body.mass >= leastMass) || !std::isfinite(body.mass)) {
      Accepts(std::isfinite(body.mass), "mass");
      body.mass = std::max(std::isfinite(applied.mass) ? applied.mass : 0, leastMass);
    }
    const bool isSwitched = body.isKinematic != applied.isKinematic;
    const btScalar factor = applied.mass > 0 ? body.mass / applied.mass : 1;
    if (!hasOwnInertia) moments *= factor;
    applied.mass = body.mass;
    applied.isKinematic = body.isKinematic;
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
    applied.lockedPosition = body.lockedPosition;
    applied.lockedRotation = body.lockedRotation;
    setLinearFactor(Factor(applied.lockedPosition));
    setAngularFactor(Factor(applied.lockedRotation));
    activate();
  }
}

void BodyCore::TakeMass() {
  const bool isKinematic = applied.isKinematic;
  setMassProps(isKinematic ? 0 : applied.mass, isKinematic ? btVector3(0, 0, 0) : moments);
  int flags = getCollisionFlags() & ~(CF_STATIC_OBJECT | CF_KINEMATIC_OBJECT);
  setCollisionFlags(isKinematic ? flags | CF_KINEMATIC_OBJECT : flags);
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
  btVector3 middle(0, 0, 0), spins(0, 0, 0);
  btQuaternion axes(0, 0, 0, 1);
  const btScalar mass = applied.mass;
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
  if (!Accepts(inertia.moments, "inertia")) return;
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
  isMoving = isKinematicObject() ? hasTarget : isActive();
  if (isKinematicObject()) {
    start = getWorldTransform();
    btVector3 speed(0, 0, 0), spin(0, 0, 0);
    if (hasTarget) btTransformUtil::calculateVelocity(start, target, seconds, speed, spin);
    setLinearVelocity(speed);
    setAngularVelocity(spin);
    setInterpolationLinearVelocity(speed);
    setInterpolationAngularVelocity(spin);
    if (hasTarget) forceActivationState(ACTIVE_TAG);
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
  btTransform now(start.getRotation().slerp(target.getRotation(), share),
                  start.getOrigin().lerp(target.getOrigin(), share));
  PutAt(now);
  if (share == 1) hasTarget = false;
}

/// The caps cut the result of the solver. Cutting before it would limit the torque that a creature can use instead, by
/// an amount that depends on the length of the substep, and fallen ones would stay down.
void BodyCore::CapSpin() {
  const btScalar spin = getAngularVelocity().length();
  if (spin > body.maxSpin) setAngularVelocity(getAngularVelocity() * (body.maxSpin / spin));
}
