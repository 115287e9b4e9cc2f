#pragma once
#include "engine/scene/Signal.h"

class FlatCollider;
class FlatWorld;
class b2Body;

/// Two flat things that begin to touch.
struct FlatContact {
  Ref<FlatCollider> own, other;
  Vector3 point;
};

/// Something that moves in the FlatWorld above it, pushed around by forces and by what it meets. Its object moves with
/// it, no object above does. Outside of any FlatWorld it rests, and forces do nothing.
class FlatBody : public Component {
 public:
  float mass = 1;             // kg
  float drag = 0;             // share of the speed that is lost in a second, as long as it is small
  float angularDrag = 0.05f;  // the same for the spin
  FIELDS(mass, drag, angularDrag)

  /// Told to both, after the step.
  Signal<const FlatContact&> touched;

  Vector2 Velocity() const;  // m/s in the world's plane
  void SetVelocity(Vector2 velocity);
  float Spin() const;                // degrees a second, anticlockwise
  void AddImpulse(Vector2 impulse);  // N s
  void AddTorque(float torque);      // N m, during the next step

  void Enabled() override;
  void Disabled() override;
  void Removed() override;

 private:
  friend class FlatCollider;
  friend class FlatWorld;
  friend class FlatPhysics;

  void Follow();
  void Lead();
  void SetWeight();
  void Leave();
  void Detach();

  b2Body* body = nullptr;  // while a FlatWorld has it
  Ref<FlatWorld> world;
  Vector3 lastPosition;  // where physics left the object; the game may have moved it since
  Quaternion lastRotation;
  float depth = 0;  // its distance from the world's plane, which physics never changes
};
