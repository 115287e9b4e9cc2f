/*
 * Looks a slot up in the registry, and gives null when there is none.
 */
#include "core/registry/Global.h"

#include "core/registry/ObjectRegistration.h"

Ref<Object> ObjectInSlot(GlobalObject slot, bool nullAllowed) {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  return registry ? registry->GetGlobalObject(slot, nullAllowed) : nullptr;
}
