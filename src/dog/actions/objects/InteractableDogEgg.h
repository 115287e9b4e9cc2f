#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// An egg may break when it is bitten.
class InteractableDogEgg : public InteractableBase {
 public:
  void OnObjectBittenByDog(Vector3 biteVector, Ref<Object> dog) override;

 private:
  float breakChance = 0.25f;
  FIELDS_AND(InteractableBase, breakChance)
};
