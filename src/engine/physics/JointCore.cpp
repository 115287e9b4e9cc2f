#include "engine/physics/JointCore.h"

#include "engine/scene/Object.h"

JointCore::JointCore(Joint& joint, BodyCore& own, BodyCore* connected)
    : btTypedConstraint(D6_CONSTRAINT_TYPE, own, connected ? *connected : getFixedBody()),
      joint(joint),
      own(own),
      connected(connected) {
  TakeZero();
}

static btMatrix3x3 AxesFrom(const btVector3& x, const btVector3& inPlane) {
  const btVector3 z = x.cross(inPlane);
  if (z.length2() < 1e-12) return btMatrix3x3::getIdentity();
  const btVector3 a = x.normalized(), c = z.normalized(), b = c.cross(a);
  return {a.x(), b.x(), c.x(), a.y(), b.y(), c.y(), a.z(), b.z(), c.z()};
}

void JointCore::TakeZero() {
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
  const JointSettings before = std::exchange(applied, now);
  m_rbA.activate();
  m_rbB.activate();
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
  const State state = Look(1);
  btVector3 excess(0, 0, 0);
  const JointMotion motions[3] = {applied.xMotion, applied.yMotion, applied.zMotion};
  btScalar reach = 0;
  for (int i = 0; i < 3; ++i) {
    if (motions[i] == JointMotion::Free) continue;
    excess[i] = state.gap[i];
    if (motions[i] == JointMotion::Limited) reach = applied.linearLimit.limit;
  }
  const btScalar length = excess.length(), allowed = reach + applied.projectionDistance;
  if (length <= allowed) return;
  btVector3 way = state.reference * excess * ((length - allowed) / length);
  if (&body == &Measured()) way = -way;
  btTransform place = body.getWorldTransform();
  place.getOrigin() += way;
  body.setCenterOfMassTransform(place);
}
