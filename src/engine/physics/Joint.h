#pragma once
#include <memory>

#include "engine/scene/Component.h"

class Body;
class JointCore;

enum class JointMotion { Locked, Limited, Free };
enum class RotationDriveMode { XAndYZ, Slerp };
enum class ProjectionMode { None, PositionAndRotation };

/// A spring with a damper that pulls towards a target. Both are solved together with everything that touches the
/// bodies, so they hold at any stiffness.
struct JointDrive {
  float spring = 0;        // N a metre, or N m a radian
  float damper = 0;        // N s a metre, or N m s a radian
  float maxForce = 1e30f;  // N or N m
  FIELDS(spring, damper, maxForce)
  bool operator==(const JointDrive&) const = default;
};

struct JointLimit {
  float limit = 0;            // metres or degrees
  float bounciness = 0;       // share of its speed with which a joint comes back from the limit
  float contactDistance = 0;  // how early the limit is watched; at least as early as it can be reached in a step
  FIELDS(limit, bounciness, contactDistance)
  bool operator==(const JointLimit&) const = default;
};

/// What brings a joint back that is past its limit. Spring 0 is a hard limit.
struct LimitSpring {
  float spring = 0;
  float damper = 0;
  FIELDS(spring, damper)
  bool operator==(const LimitSpring&) const = default;
};

/// All that a joint is. The defaults join nothing: every motion is free.
///
/// All motion is that of the connected body as seen from this one: a target turn of 30 degrees about x turns the
/// connected body by 30 degrees, or this one by -30. The pose that the bodies have when the joint begins to act is its
/// zero pose.
struct JointSettings {
  Ref<Body> connected;                            // none: the world
  Vector3 anchor;                                 // in the object's own measures
  Vector3 axis{1, 0, 0}, secondaryAxis{0, 1, 0};  // the joint's x axis, and one that spans its x-y plane
  bool autoConfigureConnectedAnchor = true;       // writes the anchor's place at the start into connectedAnchor
  Vector3 connectedAnchor;                        // in the connected object's own measures; without one, in the world

  JointMotion xMotion = JointMotion::Free, yMotion = JointMotion::Free, zMotion = JointMotion::Free;
  JointMotion angularXMotion = JointMotion::Free, angularYMotion = JointMotion::Free;
  JointMotion angularZMotion = JointMotion::Free;

  LimitSpring linearLimitSpring;
  JointLimit linearLimit;  // distance between the anchors along all limited axes together
  LimitSpring angularXLimitSpring;
  JointLimit lowAngularXLimit, highAngularXLimit;
  LimitSpring angularYZLimitSpring;
  JointLimit angularYLimit, angularZLimit;  // to either side

  Vector3 targetPosition, targetVelocity;
  JointDrive xDrive, yDrive, zDrive;
  Quaternion targetRotation;
  Vector3 targetAngularVelocity;  // radians a second
  RotationDriveMode rotationDriveMode = RotationDriveMode::XAndYZ;
  JointDrive angularXDrive, angularYZDrive, slerpDrive;

  ProjectionMode projectionMode = ProjectionMode::None;  // moves this body back at once when the joint is pulled apart
  float projectionDistance = 0.1f, projectionAngle = 180;

  bool configuredInWorldSpace = false;  // the axes are the world's
  bool swapBodies = false;              // motion is that of this body as seen from the connected one
  float breakForce = 1e30f, breakTorque = 1e30f;
  bool enableCollision = false;                 // between the two bodies
  bool enablePreprocessing = true;              // kept for records; joints are always solved as they are
  float massScale = 1, connectedMassScale = 1;  // of the inverse masses, for this joint alone

  FIELDS(connected, anchor, axis, secondaryAxis, autoConfigureConnectedAnchor, connectedAnchor, xMotion, yMotion,
         zMotion, angularXMotion, angularYMotion, angularZMotion, linearLimitSpring, linearLimit, angularXLimitSpring,
         lowAngularXLimit, highAngularXLimit, angularYZLimitSpring, angularYLimit, angularZLimit, targetPosition,
         targetVelocity, xDrive, yDrive, zDrive, targetRotation, targetAngularVelocity, rotationDriveMode,
         angularXDrive, angularYZDrive, slerpDrive, projectionMode, projectionDistance, projectionAngle,
         configuredInWorldSpace, swapBodies, breakForce, breakTorque, enableCollision, enablePreprocessing, massScale,
         connectedMassScale)
  bool operator==(const JointSettings&) const = default;

  /// Holds the two bodies together as they are.
  static JointSettings Fixed(Ref<Body> connected);
  /// Pulls the connected body's anchor to this one's, with all else free.
  static JointSettings Spring(Ref<Body> connected, float spring, float damper);
};

/// Joins the body on its object to another one or to the world.
///
/// The settings may be read and written at any time, one by one or as a whole; they act from the next step on. New
/// axes or another connected body begin a new zero pose. So does switching the joint, or either body, off and on. A
/// joint that breaks removes itself.
class Joint : public Component {
 public:
  Joint();
  ~Joint() override;

  JointSettings settings;

  /// Takes the present pose as the zero pose at once, not at the next step.
  void Rebuild();

  /// For a joint to the world, when the place that it is tied to moves.
  void MoveConnectedAnchor(Vector3 by);

  /// The anchor as seen from outside, on this body and on the connected one.
  Vector3 Anchor() const;
  Vector3 ConnectedAnchor() const;

  void Enabled() override;
  void Disabled() override;

 private:
  friend class Simulation;
  friend struct FieldAccess;
  template <class Visit>
  void EachField(Visit& visit) {
    FieldAccess::Fields(settings, visit);  // in template data the settings are the joint's own fields
  }
  std::unique_ptr<JointCore> core;
};
