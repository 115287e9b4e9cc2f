#include "dog/actions/digging/DogDenController.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/actions/digging/InteractibleDogDen.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/decision/DogAI.h"
#include "home/dens/DogDen.h"

COMPONENT(DogDenController)

void DogDenController::EnterDen(Ref<Object> den) {
  const Ref<DogDen> entry = den->Get<DogDen>();
  const Ref<Object> inside = DenInteriorManager::GetInteriorForDen(den);
  const Ref<DogDenInterior> interior = inside ? inside->Get<DogDenInterior>() : nullptr;
  if (!entry || !entry->CanAddOccupant() || !interior) return object->Get<DogAI>()->ForceInterruptBehavior();
  ++entry->occupants;
  occupiedDen = den->Get<PlacedObjectID>()->GetUID();
  MoveTo(interior->entranceTransform->Position());
}

void DogDenController::ExitDen() {
  if (!occupiedDen) return;
  const Ref<Object> den = ObjectRegistration::registryRef->GetPlaceableObjectForUID(*occupiedDen);
  occupiedDen.reset();
  if (!den) return;
  --den->Get<DogDen>()->occupants;
  MoveTo(den->Get<InteractibleDogDen>()->GetInteractionPoint());
}

/// The dog comes to stand there as it stood here.
void DogDenController::MoveTo(Vector3 place) {
  const LegController& hub = *object->Get<LegController>();
  const Vector3 waist = Mix(hub.bodyFront->Position(), hub.bodyBack->Position(), 0.5f);
  const Vector3 movement = place - ObjectUtil::GetStageHitpoint(object->world, waist).value_or(waist);
  ObjectConnectionsManager::OnObjectTeleported(object, movement);
  object->SetPosition(object->Position() + movement);
}
