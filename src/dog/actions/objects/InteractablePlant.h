#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// A plant, which suffers from whatever a dog does with it.
class InteractablePlant : public InteractableBase {
 public:
  void OnObjectGrabbedByDog(Ref<Object> dog) override;
  void OnObjectThrownByDog(Ref<Object> dog) override { OnAttackedByDog(dog); }
  void OnObjectBittenByDog(Vector3, Ref<Object> dog) override { OnAttackedByDog(dog); }
  virtual void OnAttackedByDog(Ref<Object> dog);
};

/// A tree also shakes. The hand takes a grown one by its trunk.
class InteractableTree : public InteractablePlant {
 public:
  void OnAttackedByDog(Ref<Object> dog) override;
  Ref<Body> GetGrabbedBody(Ref<Object> clickedBody) override;

 private:
  float shakeForce = 500;  // N, at most, along each axis
  FIELDS_AND(InteractableBase, shakeForce)
};
