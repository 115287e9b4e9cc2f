/*
 * Registers a reservable object while it is enabled and takes it off again when disabled, provided
 * a registry exists then.
 */
#include "dog/actions/ReservableObject.h"

#include "core/ObjectRegistration.h"

COMPONENT(ReservableObject)

void ReservableObject::Enabled() {
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->RegisterReservableObject(this);
}

void ReservableObject::Disabled() {
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->UnregisterReservableObject(this);
}
