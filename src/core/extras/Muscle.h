#pragma once
#include "engine/input/Key.h"
#include "engine/scene/Object.h"

class Body;

/// Pulls two bodies together or pushes them apart, at two points that are fixed to them.
class Muscle : public Component {
 public:
  Ref<Body> bodyA, bodyB;
  Ref<Object> attachmentPointA, attachmentPointB;
  float strength = 200;  // newtons
  Key expandKey = Key::Z, contractKey = Key::X;
  FIELDS(bodyA, bodyB, attachmentPointA, attachmentPointB, strength, expandKey, contractKey)

  void Expand() { Move(strength); }
  void Contract() { Move(-strength); }

  void Created() override;
  void EachFrame() override;

 private:
  void Move(float force);
  Ref<Body> muscleBodyA, muscleBodyB;
};
