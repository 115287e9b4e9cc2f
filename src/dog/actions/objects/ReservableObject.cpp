#include "dog/actions/objects/ReservableObject.h"

#include "core/registry/ObjectRegistration.h"

COMPONENT(ReservableObject)

void ReservableObject::Enabled() {
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->RegisterReservableObject(this);
}

void ReservableObject::Disabled() {
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->UnregisterReservableObject(this);
}
