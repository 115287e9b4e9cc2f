#pragma once
#include <memory>

#include "engine/scene/Component.h"

class BodyCore;
class Collider;

/// Whether a vector is given along the world's axes or along the body's own.
enum class Axes { World, Own };

/// How a fast body is kept from passing through thin things.
enum class Detection { Discrete, Continuous, ContinuousSpeculative };

struct AxisLocks {
  bool x = false, y = false, z = false;
  FIELDS(x, y, z)
  bool operator==(const AxisLocks&) const = default;
};

/// Resistance to being spun: kg m2 about three axes, which are turned against the object's own by `rotation`.
struct Inertia {
  Vector3 moments;
  Quaternion rotation;
};

/// Makes its object move as physics wants.
///
/// In physics steps the object stands where physics has it. In frames it stands where it is drawn, which is smoothly
/// between the last two steps; Position() and Rotation() always tell the former. Whoever moves the object, or any
/// parent of it, moves the body: it appears there at once, with the speed it had. Moving the root carries a whole
/// ragdoll.
///
/// Forces and torques act during the whole next step; impulses and changes of speed act at once. None of them wakes a
/// sleeping body when it is zero. Values that are not finite are refused and logged.
class Body : public Component {
 public:
  Body();
  ~Body() override;

  // --- Changes of these act from the next step on.

  float mass = 1;             // kg
  float drag = 0;             // share of its speed that it loses a second, roughly; any size is stable
  float angularDrag = 0.05f;  // the same for its spin
  float maxSpin = 7;          // radians a second
  float maxTorque = 1e30f;    // N m; what all torques asked for in one step may add up to
  bool usesGravity = true;
  bool isKinematic = false;  // moved by the game alone; pushes others and is never pushed
  bool isSmooth = true;      // drawn between steps; off: the object always stands where physics has it
  Detection detection = Detection::Discrete;
  AxisLocks lockedPosition, lockedRotation;  // along and about the world's axes

  // --- where it is and how it moves

  Vector3 Position() const;
  Quaternion Rotation() const;
  /// Of its centre of mass, in metres a second.
  Vector3 Velocity() const;
  /// Its spin, in radians a second.
  Vector3 AngularVelocity() const;
  void SetVelocity(Vector3 velocity);
  void SetAngularVelocity(Vector3 spin);

  /// Sweeps a kinematic body there during the next step, so that it drags what it is joined to and pushes the rest.
  void MoveTo(Vector3 position, Quaternion rotation);
  void MoveTo(Vector3 position) { MoveTo(position, Rotation()); }

  // --- pushing it

  void AddForce(Vector3 newtons, Axes axes = Axes::World);
  void AddForceAt(Vector3 newtons, Vector3 point);
  void AddTorque(Vector3 newtonMetres, Axes axes = Axes::World);
  void AddImpulse(Vector3 newtonSeconds, Axes axes = Axes::World);
  void AddImpulseAt(Vector3 newtonSeconds, Vector3 point);
  /// Pushes away from a point during the next step, with a force that fades to nothing at `radius`; radius 0: the full
  /// one everywhere. `upward` lifts the body as if the point lay that much lower.
  void AddExplosion(float newtons, Vector3 centre, float radius, float upward = 0);

  // --- its weight

  /// Seen from the object, along its axes, in metres. Moving it leaves the inertia as it is.
  Vector3 CentreOfMass() const;
  void SetCentreOfMass(Vector3 centre);
  Inertia CurrentInertia() const;
  void SetInertia(const Inertia& inertia);
  /// Both as they follow from the mass and the colliders. They are kept up to date until somebody sets them.
  void ResetCentreOfMass();
  void ResetInertia();

  // --- rest

  bool IsAsleep() const;
  void Sleep();
  void Wake();

  /// The active colliders that belong to it.
  const std::vector<Collider*>& Colliders() const;

  void Enabled() override;
  void Disabled() override;

 private:
  friend class BodyCore;
  const std::unique_ptr<BodyCore> core;
  FIELDS(mass, drag, angularDrag, maxSpin, maxTorque, usesGravity, isKinematic, isSmooth, detection, lockedPosition,
         lockedRotation)
};
