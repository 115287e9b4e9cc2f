#include "engine/physics/SoftSolver.h"

#include "engine/physics/ColliderCore.h"
#include "engine/physics/JointCore.h"

// Starting from the full impulse of the last substep makes stiff drives blow up; from none, a creature sags.
static constexpr btScalar jointWarmStart = 0.9, frictionWarmStart = 0.85;
/// Surfaces that move faster over each other, in metres a second, slide.
static constexpr btScalar slidingSpeed = 0.1;

void SoftSolver::convertJoints(btTypedConstraint** joints, int count, const btContactSolverInfo& info) {
  m_tmpSolverNonContactConstraintPool.resizeNoInitialize(0);
  rows.clear();
  solved.clear();
  for (int i = 0; i < count; ++i)
    if (joints[i]->isEnabled()) Convert(static_cast<JointCore&>(*joints[i]), info);
  SortIntoRounds();
}

/// How a torque on a body turns into spin.
static btMatrix3x3 SpinPerTorque(const btRigidBody& body, btScalar massScale) {
  const btVector3 scale = body.getAngularFactor() * massScale;
  const btMatrix3x3& inertia = body.getInvInertiaTensorWorld();
  return {inertia[0].x() * scale.x(), inertia[0].y() * scale.x(), inertia[0].z() * scale.x(),
          inertia[1].x() * scale.y(), inertia[1].y() * scale.y(), inertia[1].z() * scale.y(),
          inertia[2].x() * scale.z(), inertia[2].y() * scale.z(), inertia[2].z() * scale.z()};
}

void SoftSolver::Convert(JointCore& joint, const btContactSolverInfo& info) {
  const JointRows asked = joint.Rows(info.m_timeStep);
  if (asked.begin() == asked.end()) return;
  btRigidBody& measured = joint.Measured();
  btRigidBody& reference = joint.Reference();
  const btScalar scaleA = joint.MassScale(measured), scaleB = joint.MassScale(reference);
  const btMatrix3x3 spinPerTorqueA = SpinPerTorque(measured, scaleA), spinPerTorqueB = SpinPerTorque(reference, scaleB);
  const Both spinPerTorque[3] = {Both::Of(spinPerTorqueA[0], spinPerTorqueB[0]),
                                 Both::Of(spinPerTorqueA[1], spinPerTorqueB[1]),
                                 Both::Of(spinPerTorqueA[2], spinPerTorqueB[2])};
  Solved& entry = solved.emplace_back();
  entry.joint = &joint;
  entry.a = getOrInitSolverBody(measured, info.m_timeStep);
  entry.b = getOrInitSolverBody(reference, info.m_timeStep);
  const btSolverBody &a = m_tmpSolverBodyPool[entry.a], &b = m_tmpSolverBodyPool[entry.b];
  entry.inverseMass = Both::Of(a.internalGetInvMass() * scaleA, -b.internalGetInvMass() * scaleB);
  entry.firstRow = int(rows.size());

  const Both speeds =
      Both::Of(a.m_linearVelocity + a.m_externalForceImpulse, b.m_linearVelocity + b.m_externalForceImpulse);
  const Both spins =
      Both::Of(a.m_angularVelocity + a.m_externalTorqueImpulse, b.m_angularVelocity + b.m_externalTorqueImpulse);
  TakeChanges(entry);
  for (const JointRow& from : asked) {
    const btScalar impulse = std::clamp(jointWarmStart * joint.impulses[from.slot], from.lowest, from.highest);
    const bool isLinear = !from.linear.isZero();
    btScalar ease = 0, speed = 0;
    if (isLinear) {
      ease = from.linear.dot(from.linear * entry.inverseMass.Difference());
      speed = from.linear.dot(speeds.Difference());
      entry.speedChange.Add(entry.inverseMass.Along(from.linear), impulse);
    }
    const Both angular = Both::Of(from.angularMeasured, from.angularReference);
    const Both spinPerImpulse = {spinPerTorque[0].Dot(angular), spinPerTorque[1].Dot(angular),
                                 spinPerTorque[2].Dot(angular)};
    const Pair angularEase = angular.Dot(spinPerImpulse), angularSpeed = angular.Dot(spins);
    ease = ease + angularEase[0] + angularEase[1] + from.softness;
    speed = speed + angularSpeed[0] + angularSpeed[1];
    entry.spinChange.Add(spinPerImpulse, impulse);
    Row& row = rows.emplace_back();
    row.angular = angular;
    row.spinPerImpulse = spinPerImpulse;
    row.wanted = from.speed - speed;
    row.softness = from.softness;
    row.inverse = ease > 1e-12 ? 1 / ease : 0;
    row.lowest = from.lowest;
    row.highest = from.highest;
    row.impulse = impulse;
    row.slot = from.slot;
    row.isLinear = isLinear;
    if (isLinear) row.linear = from.linear;
  }
  GiveChanges(entry);
  entry.endRow = int(rows.size());
}

void SoftSolver::TakeChanges(Solved& joint) {
  const btSolverBody &a = m_tmpSolverBodyPool[joint.a], &b = m_tmpSolverBodyPool[joint.b];
  joint.speedChange = Both::Of(a.m_deltaLinearVelocity, b.m_deltaLinearVelocity);
  joint.spinChange = Both::Of(a.m_deltaAngularVelocity, b.m_deltaAngularVelocity);
}

void SoftSolver::GiveChanges(const Solved& joint) {
  btSolverBody &a = m_tmpSolverBodyPool[joint.a], &b = m_tmpSolverBodyPool[joint.b];
  a.m_deltaLinearVelocity = joint.speedChange.A();
  b.m_deltaLinearVelocity = joint.speedChange.B();
  a.m_deltaAngularVelocity = joint.spinChange.A();
  b.m_deltaAngularVelocity = joint.spinChange.B();
}

/// Each row has to wait for the result of the one before, unless they belong to joints without a common body: of these
/// the processor solves several at once. For each body the order of its joints stays the same, and so does the result.
void SoftSolver::SortIntoRounds() {
  nextRound.assign(m_tmpSolverBodyPool.size(), 0);
  for (Solved& joint : solved) {
    joint.round = std::max(nextRound[joint.a], nextRound[joint.b]);
    nextRound[joint.a] = nextRound[joint.b] = joint.round + 1;
  }
  std::ranges::stable_sort(solved, {}, &Solved::round);
}

inline void SoftSolver::Solve(Row& row, Solved& joint) {
  const Pair angular = row.angular.Dot(joint.spinChange);
  btScalar speed = angular[0] + angular[1];
  if (row.isLinear) speed += row.linear.dot(joint.speedChange.Difference());
  const btScalar sum = row.impulse + (row.wanted - speed - row.softness * row.impulse) * row.inverse;
  const btScalar impulse = std::clamp(sum, row.lowest, row.highest) - row.impulse;
  if (impulse == 0) return;  // most limits are not reached, and the next row need not wait for them
  row.impulse += impulse;
  joint.spinChange.Add(row.spinPerImpulse, impulse);
  if (row.isLinear) joint.speedChange.Add(joint.inverseMass.Along(row.linear), impulse);
}

void SoftSolver::SolveRound(std::span<Solved> round) {
  int left = 0;  // rows of the longest joint
  for (Solved& joint : round) {
    TakeChanges(joint);
    left = std::max(left, joint.endRow - joint.firstRow);
  }
  for (; left > 0; --left)
    for (Solved& joint : round)
      if (joint.endRow - left >= joint.firstRow) Solve(rows[joint.endRow - left], joint);
  for (const Solved& joint : round) GiveChanges(joint);
}

btScalar SoftSolver::solveSingleIteration(int iteration, btCollisionObject** bodies, int bodyCount,
                                          btPersistentManifold** manifolds, int manifoldCount,
                                          btTypedConstraint** joints, int /*jointCount*/,
                                          const btContactSolverInfo& info, btIDebugDraw* draw) {
  for (auto first = solved.begin(); first != solved.end();) {
    const auto end = std::ranges::upper_bound(first, solved.end(), first->round, {}, &Solved::round);
    SolveRound({first, end});
    first = end;
  }
  btSequentialImpulseConstraintSolver::solveSingleIteration(iteration, bodies, bodyCount, manifolds, manifoldCount,
                                                            joints, 0, info, draw);
  return 1;  // the caller stops early when nothing is left to solve, but does not know our rows
}

void SoftSolver::StartFriction(btSolverConstraint& row, btScalar impulse) {
  row.m_appliedImpulse = impulse;
  btSolverBody& a = m_tmpSolverBodyPool[row.m_solverBodyIdA];
  btSolverBody& b = m_tmpSolverBodyPool[row.m_solverBodyIdB];
  a.internalApplyImpulse(row.m_contactNormal1 * a.internalGetInvMass(), row.m_angularComponentA, impulse);
  b.internalApplyImpulse(row.m_contactNormal2 * b.internalGetInvMass(), row.m_angularComponentB, impulse);
}

static float Meet(float a, float b, Combine way, Combine other) {
  if (!std::isfinite(a)) a = 0;
  if (!std::isfinite(b)) b = 0;
  switch (std::max(way, other)) {
    case Combine::Average: return (a + b) / 2;
    case Combine::Minimum: return std::min(a, b);
    case Combine::Multiply: return a * b;
    case Combine::Maximum: return std::max(a, b);
  }
  return a;
}

/// Gives the points of contact what the two surfaces are like at this moment.
static void TakeSurfaces(btPersistentManifold& manifold) {
  if (manifold.getNumContacts() == 0) return;
  const btManifoldPoint& first = manifold.getContactPoint(0);
  const SurfaceMaterial& a = ColliderCore::At(*manifold.getBody0(), first.m_index0).material;
  const SurfaceMaterial& b = ColliderCore::At(*manifold.getBody1(), first.m_index1).material;
  const auto Friction = [&](float own, float other) { return Meet(own, other, a.frictionCombine, b.frictionCombine); };
  const float resting = Friction(a.staticFriction, b.staticFriction);
  const float sliding = Friction(a.dynamicFriction, b.dynamicFriction);
  const float bounce = Meet(a.bounce, b.bounce, a.bounceCombine, b.bounceCombine);
  const btRigidBody* bodies[2] = {btRigidBody::upcast(manifold.getBody0()), btRigidBody::upcast(manifold.getBody1())};
  for (int i = 0; i < manifold.getNumContacts(); ++i) {
    btManifoldPoint& point = manifold.getContactPoint(i);
    point.m_combinedRestitution = bounce;
    point.m_combinedFriction = resting;
    if (resting == sliding) continue;
    btVector3 speed(0, 0, 0);
    for (int k = 0; k < 2; ++k)
      if (bodies[k])
        speed += (k ? -1 : 1) *
                 bodies[k]->getVelocityInLocalPoint(point.getPositionWorldOnB() - bodies[k]->getCenterOfMassPosition());
    speed -= point.m_normalWorldOnB * speed.dot(point.m_normalWorldOnB);
    if (speed.length2() > slidingSpeed * slidingSpeed) point.m_combinedFriction = sliding;
  }
}

/// Bullet forgets the friction of the last substep; without it small creatures creep and turn while they stand. It also
/// forgets the torques that act on the bodies, and things would slide that should stick.
void SoftSolver::convertContacts(btPersistentManifold** manifolds, int count, const btContactSolverInfo& info) {
  for (int i = 0; i < count; ++i) TakeSurfaces(*manifolds[i]);
  btSequentialImpulseConstraintSolver::convertContacts(manifolds, count, info);
  for (int i = 0; i < m_tmpSolverContactConstraintPool.size(); ++i) {
    const btSolverConstraint& contact = m_tmpSolverContactConstraintPool[i];
    const auto& point = *static_cast<btManifoldPoint*>(contact.m_originalContactPoint);
    const btScalar last[2] = {point.m_appliedImpulseLateral1, point.m_appliedImpulseLateral2};
    for (int k = 0; k < 2; ++k) {
      btSolverConstraint& friction = m_tmpSolverContactFrictionConstraintPool[contact.m_frictionIndex + k];
      const btSolverBody& a = m_tmpSolverBodyPool[friction.m_solverBodyIdA];
      const btSolverBody& b = m_tmpSolverBodyPool[friction.m_solverBodyIdB];
      friction.m_rhs -= friction.m_jacDiagABInv * (friction.m_relpos1CrossNormal.dot(a.m_externalTorqueImpulse) +
                                                   friction.m_relpos2CrossNormal.dot(b.m_externalTorqueImpulse));
      const btScalar most = friction.m_friction * contact.m_appliedImpulse;
      StartFriction(friction, std::clamp(frictionWarmStart * last[k], -most, most));
    }
  }
}

btScalar SoftSolver::solveGroupCacheFriendlyFinish(btCollisionObject** bodies, int count,
                                                   const btContactSolverInfo& info) {
  for (const Solved& entry : solved) {
    JointCore& joint = *entry.joint;
    joint.impulses.fill(0);
    btScalar force = 0, torque = 0;
    for (const Row& row : std::span(rows).subspan(entry.firstRow, entry.endRow - entry.firstRow)) {
      joint.impulses[row.slot] = row.impulse;
      const btScalar load = row.impulse / info.m_timeStep;
      (row.isLinear ? force : torque) += load * load;
    }
    const JointSettings& settings = joint.joint.settings;
    if (btSqrt(force) > settings.breakForce || btSqrt(torque) > settings.breakTorque) {
      joint.isBroken = true;
      joint.setEnabled(false);
    }
  }
  return btSequentialImpulseConstraintSolver::solveGroupCacheFriendlyFinish(bodies, count, info);
}
