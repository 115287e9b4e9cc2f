#include "engine/physics/JointCore.h"

#include "engine/scene/Object.h"

JointCore::JointCore(Joint& joint, BodyCore& own, BodyCore* connected)
    : btTypedConstraint(D6_CONSTRAINT_TYPE, own, connected ? *connected : getFixedBody()),
      joint(joint),
      own(own),
      connected(connected) {
  TakeZero();
}

/// Makes infinite strengths very large ones. False when something else is not finite.
static bool Tame(const Type& type, void* value) {
  if (type.kind == Type::Kind::Float) {
    float& number = *static_cast<float*>(value);
    number = std::clamp(number, -1e30f, 1e30f);
    return !std::isnan(number);
  }
  if (&type == &TypeOf<Vector3>()) return static_cast<Vector3*>(value)->IsFinite();
  if (&type == &TypeOf<Quaternion>()) {
    const auto& q = *static_cast<Quaternion*>(value);
    return std::isfinite(q.x + q.y + q.z + q.w);
  }
  return std::ranges::all_of(type.fields, [&](const Field& field) { return Tame(field.type(), field.In(value)); });
}

void JointCore::CheckSettings() {
  JointSettings& now = joint.settings;
  if (own.Accepts(Tame(TypeOf<JointSettings>(), &now), "joint setting")) return;
  applied.connected = now.connected;
  now = applied;
}

static btMatrix3x3 AxesFrom(const btVector3& x, const btVector3& inPlane) {
  const btVector3 z = x.cross(inPlane);
  if (z.length2() < 1e-12) return btMatrix3x3::getIdentity();
  const btVector3 a = x.normalized(), c = z.normalized(), b = c.cross(a);
  return {a.x(), b.x(), c.x(), a.y(), b.y(), c.y(), a.z(), b.z(), c.z()};
}

void JointCore::TakeZero() {
  CheckSettings();
  applied = joint.settings;
  const btMatrix3x3 object = own.ObjectPose().getBasis();
  btMatrix3x3 axes = AxesFrom(ToBullet(applied.axis), ToBullet(applied.secondaryAxis));
  if (!applied.configuredInWorldSpace) axes = object * axes;
  ownZero = object.transpose() * axes;
  connectedZero = connected ? connected->ObjectPose().getBasis().transpose() * axes : axes;
  TakeFrames();
  FindConnectedAnchor();
  impulses.fill(0);
}

/// Where the joint sits on both bodies. It moves when the game resizes the objects or shifts a centre of mass.
void JointCore::TakeFrames() {
  ownAxes = own.FromObject().getBasis() * ownZero;
  ownAnchor = own.FromObject(applied.anchor);
  connectedAxes = connected ? connected->FromObject().getBasis() * connectedZero : connectedZero;
  if (connected) connectedAnchor = connected->FromObject(applied.connectedAnchor);
  else if (!applied.autoConfigureConnectedAnchor) connectedAnchor = ToBullet(applied.connectedAnchor);
}

void JointCore::FindConnectedAnchor() {
  if (!applied.autoConfigureConnectedAnchor) return;
  connectedAnchor = m_rbB.getWorldTransform().invXform(OwnAnchor());
  applied.connectedAnchor = connected ? connected->ToObject(connectedAnchor) : FromBullet(connectedAnchor);
  joint.settings.connectedAnchor = applied.connectedAnchor;
}

void JointCore::Refresh() {
  JointSettings& now = joint.settings;
  if (now == applied) {
    if (m_rbA.isActive() || m_rbB.isActive()) TakeFrames();
    return;
  }
  CheckSettings();
  const JointSettings before = std::exchange(applied, now);
  if (!m_rbA.isActive()) m_rbA.activate();
  if (!m_rbB.isActive()) m_rbB.activate();
  const bool hasNewAxes = now.axis != before.axis || now.secondaryAxis != before.secondaryAxis ||
                          now.configuredInWorldSpace != before.configuredInWorldSpace;
  const bool hasNewAnchor = now.anchor != before.anchor || !before.autoConfigureConnectedAnchor;
  if (hasNewAxes) return TakeZero();
  if (now.autoConfigureConnectedAnchor) applied.connectedAnchor = now.connectedAnchor = before.connectedAnchor;
  TakeFrames();
  if (hasNewAnchor) FindConnectedAnchor();
}

void JointCore::Project() {
  if (applied.projectionMode == ProjectionMode::None) return;
  // The joint's own body gives way, unless the game holds it.
  btRigidBody& body = own.IsMovable() ? m_rbA : m_rbB;
  if (body.isStaticOrKinematicObject() || !body.isActive()) return;
  const btScalar side = &body == &Measured() ? -1 : 1;
  const State state = Look(1);
  btVector3 apart(0, 0, 0), turned = AxisAndAngle(state.turn);
  btScalar reach = 0;
  for (int i = 0; i < 3; ++i) {
    if (Motion(i) != JointMotion::Free) apart[i] = state.gap[i];
    if (Motion(i) == JointMotion::Limited) reach = applied.linearLimit.limit;
    if (AngularMotion(i) != JointMotion::Locked) turned[i] = 0;
  }
  const auto Excess = [](const btVector3& error, btScalar allowed) {
    const btScalar size = error.length();
    return size > allowed ? error * ((size - allowed) / size) : btVector3(0, 0, 0);
  };
  const btVector3 way = state.reference * Excess(apart, reach + applied.projectionDistance) * side;
  const btVector3 turn = state.reference * Excess(turned, applied.projectionAngle * SIMD_PI / 180) * side;
  if (way.isZero() && turn.isZero()) return;
  btTransform place = body.getWorldTransform();
  if (!turn.isZero()) {  // about the anchor
    const btVector3 anchor = &body == &m_rbA ? OwnAnchor() : ConnectedAnchor();
    const btMatrix3x3 rotation(btQuaternion(turn.normalized(), turn.length()));
    place = btTransform(rotation * place.getBasis(), anchor + rotation * (place.getOrigin() - anchor));
  }
  place.getOrigin() += way;
  body.setCenterOfMassTransform(place);
}
