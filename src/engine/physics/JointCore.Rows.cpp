// What a joint asks of its two bodies in one substep.
#include "engine/physics/JointCore.h"

static constexpr btScalar infinite = 1e30;
static constexpr btScalar degree = SIMD_PI / 180;

/// Share of a position or limit error that is corrected in one substep.
static constexpr btScalar correction = 0.2;
/// A limit further away than this, in metres or radians, than the joint gets at its present speed cannot be reached
/// within a substep. Most limits are never near, and solving them all the same would take a quarter of the time.
static constexpr btScalar lookAhead = 0.15;
/// Slower than this, in metres or radians a second, a joint does not bounce off its limit.
static constexpr btScalar slowest = 0.5;

static btQuaternion ShorterWay(const btQuaternion& turn) {
  return turn.w() < 0 ? -turn : turn;
}

btVector3 AxisAndAngle(const btQuaternion& turn) {
  const btVector3 axis(turn.x(), turn.y(), turn.z());
  const btScalar length = axis.length();
  return length > 1e-9 ? axis * (2 * btAtan2(length, turn.w()) / length) : axis * 2;
}

static btQuaternion TurnOf(const btMatrix3x3& axes) {
  btQuaternion turn;
  axes.getRotation(turn);
  return turn;
}

JointCore::State JointCore::Look(btScalar seconds) const {
  const bool isSwapped = applied.swapBodies;
  const btRigidBody& reference = isSwapped ? m_rbB : m_rbA;
  const btRigidBody& measured = isSwapped ? m_rbA : m_rbB;
  const btTransform& from = reference.getWorldTransform();
  const btTransform& to = measured.getWorldTransform();
  State state;
  state.reference = from.getBasis() * (isSwapped ? connectedAxes : ownAxes);
  state.measured = to.getBasis() * (isSwapped ? ownAxes : connectedAxes);
  state.turn = ShorterWay(TurnOf(state.reference.transpose() * state.measured));
  // Both arms lead to the measured body's anchor, since the axes that it may slide along are those of the reference.
  state.armMeasured = to.getBasis() * (isSwapped ? ownAnchor : connectedAnchor);
  state.armReference = to.getOrigin() - from.getOrigin() + state.armMeasured;
  const btVector3 home = from.getBasis() * (isSwapped ? connectedAnchor : ownAnchor);
  state.gap = (state.armReference - home) * state.reference;
  state.spin = measured.getAngularVelocity() - reference.getAngularVelocity();
  state.drift =
      measured.getVelocityInLocalPoint(state.armMeasured) - reference.getVelocityInLocalPoint(state.armReference);
  state.seconds = seconds;
  return state;
}

JointRows JointCore::Rows(btScalar seconds) const {
  JointRows rows;
  const State state = Look(seconds);
  // The solver satisfies the last rows best, so the rigid ones come last.
  AddLinearDrives(rows, state);
  AddAngularDrives(rows, state);
  AddLimits(rows, state);
  AddReach(rows, state);
  AddPosition(rows, state);
  return rows;
}

// Inline: handing an axis over through memory would take longer than all the rest, and there are many rows.
inline JointRow& JointCore::AddLinear(JointRows& rows, const State& state, int slot, const btVector3& along,
                                      btScalar speed) {
  JointRow& row = rows.Add();
  row = {slot, along, state.armMeasured.cross(along), -state.armReference.cross(along), speed, 0, -infinite, infinite};
  return row;
}

inline JointRow& JointCore::AddAngular(JointRows& rows, int slot, const btVector3& axis, btScalar speed) {
  JointRow& row = rows.Add();
  row = {slot, btVector3(0, 0, 0), axis, -axis, speed, 0, -infinite, infinite};
  return row;
}

/// Turns a row into a spring and damper that are evaluated at the end of the substep: stable at any stiffness.
static void Soften(JointRow& row, btScalar spring, btScalar damper, btScalar error, btScalar speed, btScalar seconds) {
  const btScalar stiffness = seconds * spring + damper;
  row.speed = (spring * error + damper * speed) / stiffness;
  row.softness = 1 / (seconds * stiffness);
}

static void Drive(JointRow& row, const JointDrive& drive, btScalar error, btScalar speed, btScalar seconds) {
  Soften(row, drive.spring, drive.damper, error, speed, seconds);
  row.highest = drive.maxForce * seconds;
  row.lowest = -row.highest;
}

static bool IsOn(const JointDrive& drive) {
  return drive.spring > 0 || drive.damper > 0;
}

void JointCore::AddLinearDrives(JointRows& rows, const State& state) const {
  const JointDrive* drives[3] = {&applied.xDrive, &applied.yDrive, &applied.zDrive};
  const btVector3 target = ToBullet(applied.targetPosition), speed = ToBullet(applied.targetVelocity);
  for (int i = 0; i < 3; ++i) {
    if (!IsOn(*drives[i]) || Motion(i) == JointMotion::Locked) continue;
    JointRow& row = AddLinear(rows, state, LinearDrive + i, state.reference.getColumn(i), 0);
    Drive(row, *drives[i], target[i] - state.gap[i], speed[i], state.seconds);
  }
}

void JointCore::AddAngularDrives(JointRows& rows, const State& state) const {
  const bool isSlerp = applied.rotationDriveMode == RotationDriveMode::Slerp;
  const JointDrive& x = isSlerp ? applied.slerpDrive : applied.angularXDrive;
  const JointDrive& yz = isSlerp ? applied.slerpDrive : applied.angularYZDrive;
  if (!IsOn(x) && !IsOn(yz)) return;
  const btQuaternion target = ToBullet(applied.targetRotation.Normalized());
  const btVector3 error = state.reference * AxisAndAngle(ShorterWay(target * state.turn.inverse()));
  const btVector3 speed = state.reference * ToBullet(applied.targetAngularVelocity);
  for (int i = 0; i < 3; ++i) {
    const JointDrive& drive = i == 0 ? x : yz;
    if (!IsOn(drive) || AngularMotion(i) == JointMotion::Locked) continue;
    const btVector3 axis = state.measured.getColumn(i);
    Drive(AddAngular(rows, AngularDrive + i, axis, 0), drive, error.dot(axis), speed.dot(axis), state.seconds);
  }
}

/// Turn about x and swing about y and z, each with its exact axis: unlike Euler angles they do not depend on an order,
/// and they stay smooth up to a swing of about 85 degrees. Beyond, where an axis would grow without end, it is cut
/// short: the impulse of the last substep, applied again along an axis a thousand times as long, tears a creature
/// apart.
std::array<JointCore::Angle, 3> JointCore::Angles(const State& state) const {
  const btQuaternion& q = state.turn;
  const btScalar twist = std::max(q.x() * q.x() + q.w() * q.w(), 0.05);
  const btVector3 x = quatRotate(q, btVector3(1, 0, 0));
  const btScalar inXY = std::max(x.x() * x.x() + x.y() * x.y(), 0.005);
  const btScalar inXZ = std::max(x.x() * x.x() + x.z() * x.z(), 0.005);
  const btVector3 aboutX(1, (q.x() * q.y() + q.w() * q.z()) / twist, (q.x() * q.z() - q.w() * q.y()) / twist);
  const btVector3 aboutY(-x.x() * x.y() / inXZ, 1, -x.z() * x.y() / inXZ);
  const btVector3 aboutZ(-x.x() * x.z() / inXY, -x.y() * x.z() / inXY, 1);
  return {{{2 * btAtan2(q.x(), q.w()), state.reference * aboutX},
           {btAtan2(-x.z(), x.x()), state.reference * aboutY},
           {btAtan2(x.y(), x.x()), state.reference * aboutZ}}};
}

void JointCore::AddLimits(JointRows& rows, const State& state) const {
  int locked = 0, free = 0;  // how many; and, of a hinge, which axis
  for (int i = 0; i < 3; ++i)
    if (AngularMotion(i) == JointMotion::Locked) ++locked;
    else free = i;
  if (locked == 3) {
    const btVector3 error = AxisAndAngle(state.turn);
    for (int i = 0; i < 3; ++i)
      AddAngular(rows, LowLimit + i, state.reference.getColumn(i), -error[i] * correction / state.seconds);
  } else if (locked == 2) {  // a hinge, which may turn all the way round
    const btVector3 axis = state.reference.getColumn(free);
    const btVector3 error = axis.cross(state.measured.getColumn(free));
    for (int i = 0; i < 3; ++i) {
      if (i == free) continue;
      const btVector3 across = state.reference.getColumn(i);
      AddAngular(rows, LowLimit + i, across, -error.dot(across) * correction / state.seconds);
    }
    const btScalar part[3] = {state.turn.x(), state.turn.y(), state.turn.z()};
    AddLimit(rows, state, free, {2 * btAtan2(part[free], state.turn.w()), axis});
  } else {
    const auto angles = Angles(state);
    for (int i = 0; i < 3; ++i) AddLimit(rows, state, i, angles[i]);
  }
}

void JointCore::AddLimit(JointRows& rows, const State& state, int i, const Angle& angle) const {
  if (AngularMotion(i) == JointMotion::Free) return;
  if (AngularMotion(i) == JointMotion::Locked) {
    AddAngular(rows, LowLimit + i, angle.axis, -angle.radians * correction / state.seconds);
    return;
  }
  const JointLimit& highLimit = i == 0   ? applied.highAngularXLimit
                                : i == 1 ? applied.angularYLimit
                                         : applied.angularZLimit;
  const JointLimit& lowLimit = i == 0 ? applied.lowAngularXLimit : highLimit;
  const btScalar low = (i == 0 ? lowLimit.limit : -lowLimit.limit) * degree, high = highLimit.limit * degree;
  const LimitSpring& spring = i == 0 ? applied.angularXLimitSpring : applied.angularYZLimitSpring;
  const btScalar aboveLow = angle.radians - low, belowHigh = high - angle.radians;
  const bool isNearLow = aboveLow < belowHigh;
  const JointLimit& limit = isNearLow ? lowLimit : highLimit;
  const btScalar room = isNearLow ? aboveLow : belowHigh;
  const btVector3 axis = isNearLow ? angle.axis : -angle.axis;  // away from the limit
  const btScalar coming = -state.spin.dot(axis);
  if (room > std::max(lookAhead + coming * state.seconds, limit.contactDistance * degree)) return;
  if (spring.spring > 0) {
    if (room >= 0) return;
    JointRow& row = AddAngular(rows, (isNearLow ? LowLimit : HighLimit) + i, axis, 0);
    Soften(row, spring.spring, spring.damper, -room, 0, state.seconds);
    row.lowest = 0;
    return;
  }
  // With room left the joint may just reach the limit within the substep; past it, it is led back.
  btScalar speed = (room > 0 ? -room : -room * correction) / state.seconds;
  if (limit.bounciness > 0 && coming > slowest && coming * state.seconds > room) speed = coming * limit.bounciness;
  AddAngular(rows, (isNearLow ? LowLimit : HighLimit) + i, axis, speed).lowest = 0;
}

/// The limit of how far the anchors may be apart, along all limited axes together.
void JointCore::AddReach(JointRows& rows, const State& state) const {
  btVector3 apart(0, 0, 0);
  for (int i = 0; i < 3; ++i)
    if (Motion(i) == JointMotion::Limited) apart[i] = state.gap[i];
  const btScalar distance = apart.length(), room = applied.linearLimit.limit - distance;
  const LimitSpring& spring = applied.linearLimitSpring;
  if (distance < 1e-9) return;
  const btVector3 inward = state.reference * apart * (-1 / distance);
  const btScalar coming = -state.drift.dot(inward);
  if (room > std::max<btScalar>(lookAhead + coming * state.seconds, applied.linearLimit.contactDistance)) return;
  if (spring.spring > 0) {
    if (room >= 0) return;
    JointRow& row = AddLinear(rows, state, Reach, inward, 0);
    Soften(row, spring.spring, spring.damper, -room, 0, state.seconds);
    row.lowest = 0;
    return;
  }
  btScalar speed = (room > 0 ? -room : -room * correction) / state.seconds;
  const btScalar bounciness = applied.linearLimit.bounciness;
  if (bounciness > 0 && coming > slowest && coming * state.seconds > room) speed = coming * bounciness;
  AddLinear(rows, state, Reach, inward, speed).lowest = 0;
}

void JointCore::AddPosition(JointRows& rows, const State& state) const {
  for (int i = 0; i < 3; ++i)
    if (Motion(i) == JointMotion::Locked)
      AddLinear(rows, state, Position + i, state.reference.getColumn(i), -state.gap[i] * correction / state.seconds);
}
