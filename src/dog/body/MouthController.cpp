/*
 * Empties the mouth and reports the drop with the root objects of both sides.
 */
#include "dog/body/MouthController.h"

#include "core/ObjectConnectionsManager.h"

COMPONENT(MouthController)

void MouthController::DropObject() {
  // The grip is cleared before the report, so a drop requested in answer to it finds nothing.
  if (const Ref<Object> dropped = std::exchange(grabbedObject, nullptr))
    ObjectConnectionsManager::OnObjectDroppedByDog(&object->Root(), &dropped->Root());
}
