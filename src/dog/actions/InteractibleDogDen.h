#pragma once
#include "dog/actions/InteractableBase.h"
#include "engine/scene/Object.h"

/// The entrance of a den, as dogs use it.
class InteractibleDogDen : public InteractableBase {
 public:
  Ref<Object> interactionPoint;  // where dogs stand to go in
  FIELDS_AND(InteractableBase, interactionPoint)

  Vector3 GetInteractionPoint() const { return interactionPoint ? interactionPoint->Position() : object->Position(); }
};
