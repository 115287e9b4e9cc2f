#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Bullet.h"

class JointCore;
class Simulation;

/// The part of a Body that the simulation moves.
///
/// Bullet puts a body's origin into its centre of mass and its axes along those of its inertia, the game into its
/// object's. `fromObject` leads from the one to the other.
class BodyCore : public btRigidBody {
 public:
  explicit BodyCore(Body& body);
  static BodyCore& Of(const Body& body) { return *body.core; }

  /// The same, brought up to date with what the game has just done.
  BodyCore& Settled();

  Body& body;
  Simulation* simulation = nullptr;  // while the body is active
  int depth = 0;                     // of its object in the tree
  std::vector<Collider*> colliders;  // the active ones that belong to it, in the order in which they came
  std::vector<JointCore*> joints;    // that hold it, from either side

  // --- where it is

  bool IsMovable() const { return !isStaticOrKinematicObject(); }
  btTransform ObjectPose() const { return getWorldTransform() * fromObject; }
  /// A point given in the object's own measures, as seen from the rigid body, and back.
  btVector3 FromObject(Vector3 point) const;
  Vector3 ToObject(const btVector3& point) const;
  const btTransform& FromObject() const { return fromObject; }

  /// Puts the body where its object is. It keeps its speed. False when only the object's size has changed.
  bool TakePose();
  /// The same, but when only parents of the object have been moved, the body is carried along with them from where
  /// physics has it, which is up to a step ahead of where the object is drawn.
  bool FollowObject();
  /// Puts the object where the body is, or on the way there from where it was before the last step.
  void GivePose(btScalar share = 1);
  /// Remembers where the object stands, to tell later how it was moved.
  void NotePose() { seen = {body.object->LocalPose(), body.object->WorldPose()}; }

  /// Bullet wakes what a moving body touches, but not what hangs on a kinematic one.
  void WakeJoined();

  /// Sweeps a kinematic body there during the next step.
  void MoveTo(Vector3 position, Quaternion rotation);

  // --- what it is

  /// Notices changed fields of the body. Once a step.
  void TakeFields();
  /// To be called before anything that its shape is made of changes or goes. Until the simulation settles it has none.
  void DropShape();
  bool NeedsShape() const { return needsShape; }
  /// Makes its shape, and its weight as far as nobody has set it, from its colliders.
  void BuildShape();
  void SetCentre(Vector3 centre);
  void SetInertia(const Inertia& inertia);
  Vector3 Centre() const { return FromBullet(centre); }
  Inertia OwnInertia() const { return {FromBullet(moments), FromBullet(turn)}; }
  void ResetCentre();
  void ResetInertia();

  // --- in each step

  void BeginStep(const btVector3& gravity, btScalar seconds);
  void BeginSubstep(btScalar share);  // of a kinematic body's way
  void CapSpeeds();
  /// Goes back to before the step when forces beyond all measure have thrown the body out of the world.
  void EndStep();

  /// Whether a value may enter physics. The first one that may not is logged.
  bool Accepts(Vector3 value, const char* what) { return Accepts(value.IsFinite(), what); }
  bool Accepts(Quaternion q, const char* what) { return Accepts(std::isfinite(q.x + q.y + q.z + q.w), what); }
  bool Accepts(bool isFinite, const char* what);

 private:
  void Repair(float& field, float before, const char* what);
  void Weigh(const std::vector<Collider*>& solids);
  void SetFrame();
  void PutAt(const btTransform& pose);
  void TakeMass();

  btTransform fromObject;
  btVector3 centre{0, 0, 0}, moments{1, 1, 1};  // as seen from the object, in metres and kg m2
  btQuaternion turn{0, 0, 0, 1};
  btTransform last;  // where the object was before the last step
  struct {
    Pose local, world;
  } seen;                     // of the object, when physics last looked
  btTransform start, target;  // of a kinematic body's way
  bool hasTarget = false, isMoving = false, needsShape = false, hasComplained = false;
  bool hasOwnCentre = false, hasOwnInertia = false;

  struct Applied {  // the fields as Bullet knows them
    float mass = 0, drag = -1, angularDrag = -1;
    bool isHeld = false;  // kinematic, or without a size
    AxisLocks lockedPosition, lockedRotation;
  } applied;
  std::unique_ptr<btCompoundShape> pieces;  // of a body with several, or one that hangs off its centre of mass
};
