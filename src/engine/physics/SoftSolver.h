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
  /// A number for each of a joint's two bodies, the measured one and the reference. The processor computes with both at
  /// once.
  using Pair [[gnu::vector_size(2 * sizeof(btScalar))]] = btScalar;
  /// A vector for each of the two.
  struct Both {
    Pair x, y, z;

    static Both Of(const btVector3& a, const btVector3& b) {
      return {Pair{a.x(), b.x()}, Pair{a.y(), b.y()}, Pair{a.z(), b.z()}};
    }
    btVector3 A() const { return {x[0], y[0], z[0]}; }
    btVector3 B() const { return {x[1], y[1], z[1]}; }
    btVector3 Difference() const { return A() - B(); }
    Pair Dot(const Both& other) const { return x * other.x + y * other.y + z * other.z; }
    Both Along(const btVector3& way) const { return {way.x() * x, way.y() * y, way.z() * z}; }
    void Add(const Both& change, btScalar impulse) {
      x += change.x * impulse;
      y += change.y * impulse;
      z += change.z * impulse;
    }
  };
  /// A joint row, ready to be solved: what an impulse does to both bodies, and how large it should be.
  struct Row {
    Row() {}                             // not filled with zeros first
    Both angular, spinPerImpulse;        // directions of the torques, and what they do
    btScalar wanted, softness, inverse;  // speed, 1 / (kg s), kg
    btScalar lowest, highest, impulse;
    int slot;          // of the joint's impulses
    bool isLinear;     // else it is a pure torque
    btVector3 linear;  // direction of the force on the measured body, if there is one
  };
  struct Solved {
    JointCore* joint;
    int a, b;  // solver bodies: the measured one and the reference
    int firstRow, endRow;
    int round;                     // no two joints of a round have a body in common
    Both inverseMass;              // below zero for the reference, on which forces act the other way round
    Both speedChange, spinChange;  // of the bodies by all impulses; up to date while the joint is solved
  };
  void SortIntoRounds();
  void SolveRound(std::span<Solved> round);
  static void Solve(Row& row, Solved& joint);
  void TakeChanges(Solved& joint);
  void GiveChanges(const Solved& joint);
  void Convert(JointCore& joint, const btContactSolverInfo& info);
  void StartFriction(btSolverConstraint& row, btScalar impulse);

  std::vector<Row> rows;
  std::vector<Solved> solved;  // by rounds
  std::vector<int> nextRound;  // of each solver body
};
