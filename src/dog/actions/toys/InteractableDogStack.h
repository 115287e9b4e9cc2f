#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// Wooden dog heads on a pole. Each bite sets them spinning for a little longer.
class InteractableDogStack : public InteractableBase {
 public:
  void Spin() { currentSpinTimer += spinRequestAdd; }

  Ref<Object> GetInteractionPointTransform() const override { return interactionPointTransform; }
  void OnObjectBittenByDog(Vector3, Ref<Object>) override { Spin(); }
  void Enabled() override;
  void EachStep() override;

 private:
  std::vector<Ref<Body>> headList;
  Ref<Object> interactionPointTransform;
  float spinTorque = 3000, spinRequestAdd = 1;  // N m; seconds
  FIELDS_AND(InteractableBase, headList, interactionPointTransform, spinTorque, spinRequestAdd)

  float currentSpinTimer = 0;
};
