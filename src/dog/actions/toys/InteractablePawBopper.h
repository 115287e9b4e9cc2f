#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// A big paw on a spring. It swats dogs that bite it, and sooner or later those that hang about.
class InteractablePawBopper : public InteractableBase {
 public:
  /// Against that direction, or else forward. Nothing while the last bop has not died down.
  void Bop(std::optional<Vector3> customBopVector = {});
  /// In each step, for each part of a dog that is near.
  void OnDogInTriggerArea(const Collider& part);

  void OnObjectBittenByDog(Vector3 biteVector, Ref<Object>) override { Bop(biteVector.Normalized()); }
  void Begin() override;

 private:
  Routine BopRoutine(Vector3 force);

  Ref<Body> bopBody;
  Ref<Object> bopForceTransform;
  float bopForce = -10000, bopCheckChance = 0.01f;
  std::string bopperHitSound = "bopper_hit";
  float customHitMinVelocity = 25, customHitMaxVelocity = 50;
  FIELDS_AND(InteractableBase, bopBody, bopForceTransform, bopForce, bopCheckChance, bopperHitSound,
             customHitMinVelocity, customHitMaxVelocity)

  Running currentBopRoutine;
};

/// Tells the bopper above it of dogs in its trigger.
class BopperTriggerArea : public Component {
 public:
  void TriggerStays(Collider& other) override;
};
