#pragma once
#include "engine/input/Key.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"

class Body;

/// Pulls two bodies together or pushes them apart, at two points that are fixed to them.
class Muscle : public Component {
 public:
  Ref<Body> bodyA, bodyB;
  Ref<Object> attachmentPointA, attachmentPointB;
  float strength = 200;  // newtons
  Key expandKey = Key::Z, contractKey = Key::X;
  Template linkRef;  // one of a chain's balls
  float muscleChainRadius = 0.75f;
  FIELDS(bodyA, bodyB, attachmentPointA, attachmentPointB, strength, expandKey, contractKey, linkRef, muscleChainRadius)

  void Expand() { Move(strength); }
  void Contract() { Move(-strength); }
  /// Strings balls from one point to the other, so that the muscle has a body of its own.
  void CreateMuscleChain();

  void Created() override;
  void EachFrame() override;

 private:
  void Move(float force);
  Ref<Body> muscleBodyA, muscleBodyB;
  std::vector<Ref<Object>> muscleChain;
};
