/*
 * Gives objects their ids and holds on to them. A free object keeps whatever RegisterID returns,
 * which need not be the number asked for, while a placed object keeps the number as given. In
 * both, a second assignment is refused with an error and the first id stays.
 */
#include "core/objects/ObjectID.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/registry/ObjectRegistration.h"
#include "core/util/Tags.h"
#include "dog/registry/roster/DogRegistration.h"

static bool IsStillFree(const std::optional<uint64_t>& UID, const Object& object) {
  if (UID) Log::Error("Object: " + object.name + " already has a UID. Cannot assign it a second time.");
  return !UID;
}

static uint64_t Known(const std::optional<uint64_t>& UID, const Object& object) {
  if (!UID) Log::Error("Object: " + object.name + " does not have a UID. Cannot view it.");
  return UID.value_or(0);
}

void ObjectID::SetUID(uint64_t newID) {
  if (IsStillFree(UID, *object)) UID = ObjectRegistration::registryRef->RegisterID(newID, object);
}

uint64_t ObjectID::GetUID() const {
  return Known(UID, *object);
}

void ObjectID::Removed() {
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  if (!UID) return;
  // The registry gives the id up before the connections hear of it. The roster is told of a dog
  // only when UnregisterID returns true.
  if (registry) {
    if (registry->UnregisterID(*UID, object) && object->tag == Tags::DOG)
      if (const auto dogs = Global<DogRegistration>()) dogs->OnDogDestroyed(*UID);
  }
  ObjectConnectionsManager::OnObjectDestroyed(object);
}

void PlacedObjectID::SetUID(uint64_t newID) {
  if (IsStillFree(UID, *object)) UID = newID;
}

uint64_t PlacedObjectID::GetUID() const {
  return Known(UID, *object);
}
