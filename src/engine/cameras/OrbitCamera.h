#pragma once
#include "engine/cameras/VirtualCamera.h"

/// A virtual camera that circles something. Three rings lie above each other around what it follows; one axis takes it
/// round them, the other one up and down on a curve through all three.
class OrbitCamera : public VirtualCamera {
 public:
  struct Rig {
    float height = 0, radius = 10;  // in metres from what it follows
    FIELDS(height, radius)
  };
  struct Axis {
    float value = 0;
    float maxSpeed = 1;  // how much a push of 1 changes the value
    bool isInverted = false;
    FIELDS(value, maxSpeed, isInverted)
  };

  Rig top{10, 10}, middle{4, 10}, bottom{0, 10};
  Axis horizontal{0, 250};     // degrees; at 0 it looks along z
  Axis vertical{0.5f, 1};      // 0 is the bottom rig, 1 the top one
  Ref<Object> follow, lookAt;  // without them it stays where it is
  Vector3 aimOffset;           // where it looks, from `lookAt`
  float damping = 0;           // seconds in which it makes up two thirds of its lag behind both
  FIELDS_AND(VirtualCamera, top, middle, bottom, horizontal, vertical, follow, lookAt, aimOffset, damping)

  /// Follows and looks at that from now on, without any lag at first.
  void Watch(Ref<Object> target);
  /// Pushes the two axes.
  void Turn(Vector2 push);
  /// Resizes all rigs alike, so that the middle one has that radius.
  void ScaleTo(float radius);
  /// What it follows has jumped that far, and it jumps along.
  void Warp(Vector3 delta);

  /// Where it stands, as seen from what it follows.
  Vector3 Offset() const;
  /// The point at which it looks.
  Vector3 Aim() const { return aim ? aim->position + aimOffset : object->Position(); }

  static constexpr int order = 50;  // after what it follows, before the director
  void AfterFrame() override;

 private:
  /// A point that lags behind a moving one.
  struct Trail {
    Vector3 position, goal;
    void Follow(Vector3 newGoal, float seconds, float damping);
  };
  std::optional<Trail> centre, aim;
};
