#pragma once
#include "dog/actions/objects/InteractableBase.h"
#include "engine/scene/Object.h"

/// The entrance of a den, as dogs use it.
class InteractibleDogDen : public InteractableBase {
 public:
  Ref<Object> interactionPoint;  // where dogs stand to go in
  FIELDS_AND(InteractableBase, interactionPoint)

  bool HasCustomInteractionPoint() const override { return true; }
  Vector3 GetInteractionPoint() const override {
    return interactionPoint ? interactionPoint->Position() : object->Position();
  }
  Ref<Object> GetInteractionPointTransform() const override { return interactionPoint; }
  Ref<Object> GetFocusTransform() override {
    return interactionPoint ? interactionPoint : InteractableBase::GetFocusTransform();
  }
};
