#pragma once
#include <span>
#include <vector>

#include "engine/physics/Bullet.h"

class JointCore;

/// Bullet's solver plus what a creature that carries its own weight needs: joint rows that are truly soft where they
/// should be, joint and friction impulses that start from those of the last substep, and surfaces that may change.
class SoftSolver : public btSequentialImpulseConstraintSolver {
 protected:
  void convertJoints(btTypedConstraint** joints, int count, const btContactSolverInfo& info) override;
  void convertContacts(btPersistentManifold** manifolds, int count, const btContactSolverInfo& info) override;
  btScalar solveSingleIteration(int iteration, btCollisionObject** bodies, int bodyCount,
                                btPersistentManifold** manifolds, int manifoldCount, btTypedConstraint** joints,
                                int jointCount, const btContactSolverInfo& info, btIDebugDraw* draw) override;
  btScalar solveGroupCacheFriendlyFinish(btCollisionObject** bodies, int count,
                                         const btContactSolverInfo& info) override;

 private:
  /// A joint row, ready to be solved: what an impulse does to both bodies, and how large it should be.
  struct Row {
    btVector3 linear, angularA, angularB;  // directions
    btVector3 changeA, changeB;            // of the spins, by an impulse of 1
    btScalar wanted, softness, inverse;    // speed, 1 / (kg s), kg
    btScalar lowest, highest, impulse;
    int slot;       // of the joint's impulses
    bool isLinear;  // else it is a pure torque
  };
  struct Solved {
    JointCore* joint;
    int a, b;  // solver bodies: the measured one and the reference
    btVector3 inverseMassA, inverseMassB;
    int firstRow, rowCount;
  };
  void Convert(JointCore& joint, const btContactSolverInfo& info);
  void StartFriction(btSolverConstraint& row, btScalar impulse);

  std::vector<Row> rows;
  std::vector<Solved> solved;
};
