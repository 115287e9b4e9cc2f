#pragma once
#include "engine/scene/Component.h"

class FlatBody;
class FlatWorld;
class b2Body;
class b2Fixture;

/// The outline of something flat, in its object's x-y plane. On or below a FlatBody it moves with it, elsewhere in a
/// FlatWorld it stands still, and outside of any it is only there for the pointer.
class FlatCollider : public Component {
 public:
  enum class Shape {
    Circle,
    Box,
    Bowl,  // a hollow circle that keeps things in
  };
  Shape shape = Shape::Circle;
  Vector2 centre;
  float radius = 0.5f;       // of a circle or bowl
  Vector2 half{0.5f, 0.5f};  // of a box
  float friction = 0.4f;
  float bounciness = 0;  // share of the speed that is left after a bounce
  FIELDS(shape, centre, radius, half, friction, bounciness)

  /// Whether the shape covers a point. How deep the point lies does not matter.
  bool Covers(Vector3 point) const;

  void Enabled() override;
  void Disabled() override;

 private:
  friend class FlatBody;
  friend class FlatWorld;
  friend class FlatPhysics;

  /// The shape as it lies in what carries it.
  struct Fit {
    Shape shape = Shape::Circle;
    Vector2 centre, half;
    float radius = 0, angle = 0;
    bool operator==(const Fit&) const = default;
  };
  void Follow();
  Fit FitIn(const Object& carrier) const;
  void Detach();
  static void DetachAll(b2Body& carrier);

  b2Fixture* fixture = nullptr;  // while a FlatWorld has it
  Ref<Component> carrier;        // the FlatBody or FlatWorld
  Fit fit;
};
