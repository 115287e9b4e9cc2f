#include "dog/actions/objects/InteractableBase.h"

#include "core/objects/ObjectUtil.h"
#include "engine/physics/Body.h"

COMPONENT(InteractableBase)

Ref<Object> InteractableBase::GetFocusTransform() {
  const Ref<Body> body = object->GetBelow<Body>();
  return body ? body->object : object;
}

void InteractableBase::AddFocusingDog(uint64_t newFocusDog) {
  if (std::ranges::count(currentFocusingDogs, newFocusDog) == 0) return currentFocusingDogs.push_back(newFocusDog);
  Log::Error("Attempting to dobule-add focusing dog: " + std::to_string(newFocusDog) + " to object: " + object->name +
             " : " + std::to_string(object->number));
}

Vector3 InteractableBase::GetInteractionPoint() const {
  return ObjectUtil::GetObjCenter(object);
}
