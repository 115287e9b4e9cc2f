#pragma once
#include <array>

#include "engine/physics/BodyCore.h"
#include "engine/physics/Joint.h"

/// One direction in which a joint pushes.
struct JointRow {
  enum Slot { LinearDrive = 0, AngularDrive = 3, LowLimit = 6, HighLimit = 9, Reach = 12, Position = 13, Slots = 16 };

  int slot;                    // which row of the joint it is, from one substep to the next
  btVector3 linear;            // of the force on the measured body; zero for a pure torque
  btVector3 angularMeasured;   // the torque that comes with it
  btVector3 angularReference;  // and the one on the reference body
  btScalar speed;              // the relative speed asked for
  btScalar softness;           // 0: rigid
  btScalar lowest, highest;    // bounds of the impulse
};

/// The rows of one joint in one substep.
class JointRows {
 public:
  JointRow& Add() { return rows[count++]; }
  const JointRow* begin() const { return rows.data(); }
  const JointRow* end() const { return rows.data() + count; }

 private:
  std::array<JointRow, JointRow::Slots> rows;
  int count = 0;
};

/// A turn as its axis, as long as its angle in radians.
btVector3 AxisAndAngle(const btQuaternion& turn);

/// The part of a Joint that the simulation solves, while both of its bodies are active. It says how one body, the
/// measured one, may move as seen from the other, the reference.
class JointCore : public btTypedConstraint {
 public:
  using enum JointRow::Slot;

  JointCore(Joint& joint, BodyCore& own, BodyCore* connected);

  Joint& joint;
  BodyCore& own;
  BodyCore* const connected;  // none: the world
  bool isBroken = false;
  std::array<btScalar, Slots> impulses{};  // of the last substep: the next one starts from them

  /// Notices changed settings and sizes. Once a step.
  void Refresh();
  /// Takes the present pose as the zero pose.
  void TakeZero();

  /// Describes the joint as it is now, for one substep.
  JointRows Rows(btScalar seconds) const;

  /// Moves the joint's own body back when the two have been pulled apart by more than the settings allow.
  void Project();

  btRigidBody& Reference() { return applied.swapBodies ? m_rbB : m_rbA; }
  btRigidBody& Measured() { return applied.swapBodies ? m_rbA : m_rbB; }
  btScalar MassScale(const btRigidBody& body) const {
    return &body == &m_rbA ? applied.massScale : applied.connectedMassScale;
  }
  // The solver takes the rows from here, not in Bullet's way.
  void getInfo1(btConstraintInfo1* info) override { info->m_numConstraintRows = info->nub = 0; }
  void getInfo2(btConstraintInfo2*) override {}
  void setParam(int, btScalar, int) override {}
  btScalar getParam(int, int) const override { return 0; }

  btVector3 OwnAnchor() const { return m_rbA.getWorldTransform() * ownAnchor; }
  btVector3 ConnectedAnchor() const { return m_rbB.getWorldTransform() * connectedAnchor; }

 private:
  /// The joint as it stands at the start of a substep.
  struct State {
    btMatrix3x3 reference, measured;      // the joint's axes on either body
    btQuaternion turn;                    // from the one to the other
    btVector3 gap;                        // between the anchors, along the reference axes
    btVector3 armReference, armMeasured;  // from the centres of mass to where the rows act
    btVector3 spin, drift;                // of the measured body and its anchor, as seen from the reference one
    btScalar seconds;
  };
  struct Angle {
    btScalar radians;
    btVector3 axis;  // turning about it changes this angle alone
  };
  State Look(btScalar seconds) const;
  JointMotion Motion(int axis) const {
    return axis == 0 ? applied.xMotion : axis == 1 ? applied.yMotion : applied.zMotion;
  }
  JointMotion AngularMotion(int axis) const {
    return axis == 0 ? applied.angularXMotion : axis == 1 ? applied.angularYMotion : applied.angularZMotion;
  }
  void CheckSettings();
  void TakeFrames();
  void FindConnectedAnchor();
  std::array<Angle, 3> Angles(const State& state) const;

  void AddLinearDrives(JointRows& rows, const State& state) const;
  void AddAngularDrives(JointRows& rows, const State& state) const;
  void AddLimits(JointRows& rows, const State& state) const;
  void AddLimit(JointRows& rows, const State& state, int axis, const Angle& angle) const;
  void AddReach(JointRows& rows, const State& state) const;
  void AddPosition(JointRows& rows, const State& state) const;
  static JointRow& AddLinear(JointRows& rows, const State& state, int slot, const btVector3& along, btScalar speed);
  static JointRow& AddAngular(JointRows& rows, int slot, const btVector3& axis, btScalar speed);

  btMatrix3x3 ownZero, connectedZero;  // the joint's axes as seen from either object
  btMatrix3x3 ownAxes, connectedAxes;  // and from either rigid body
  btVector3 ownAnchor, connectedAnchor;
  JointSettings applied;
};
