#include "dog/body/head/MouthController.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "engine/physics/Body.h"

COMPONENT(MouthController)

void MouthController::DropObject() {
  if (const Ref<Object> dropped = std::exchange(grabbedObject, nullptr))
    ObjectConnectionsManager::OnObjectDroppedByDog(&object->Root(), &dropped->Root());
}

float MouthController::GetCarriedWeight() const {
  const Ref<Body> carried = grabbedObject ? grabbedObject->GetAbove<Body>() : nullptr;
  return carried ? carried->mass : 0;
}
