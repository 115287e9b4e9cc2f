#include "dog/actions/objects/ReservationTrigger.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/objects/ReservableObject.h"

COMPONENT(ReservationTrigger)

void ReservationTrigger::Created() {
  reservationRef = object->GetAbove<ReservableObject>();
  reservationRef->SetTriggerBBC(object->Get<BoundingBoxComponent>());
}

void ReservationTrigger::TriggerStays(Collider& other) {
  reservationRef->OnTriggerStayReported(other.object->Root());
}
