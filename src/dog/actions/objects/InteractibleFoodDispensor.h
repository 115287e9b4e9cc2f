#pragma once
#include "dog/actions/objects/InteractableBase.h"

class InchwormBounce;

/// The food dispenser, as dogs use it: a bite presses its button.
class InteractibleFoodDispensor : public InteractableBase {
 public:
  bool HasCustomInteractionPoint() const override { return true; }
  Ref<Object> GetInteractionPointTransform() const override { return interactionPoint; }
  Ref<Object> GetFocusTransform() override { return interactionPoint; }
  void OnObjectBittenByDog(Vector3, Ref<Object>) override { OnDispenseButtonPressed(); }
  void OnDispenseButtonPressed();

 private:
  Ref<InchwormBounce> bounceRef;
  Ref<Object> interactionPoint;  // the button
  FIELDS_AND(InteractableBase, bounceRef, interactionPoint)
};
