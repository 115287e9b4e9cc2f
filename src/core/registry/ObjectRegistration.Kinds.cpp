/*
 * Sorts registered objects by kind, with free and placed ones in separate lists, and answers which
 * of a kind exist. Registering fits an object with the shared components first and lists it after.
 * Placed objects also have an entry by UID, which belongs to one object at a time. Questions about
 * a kind look at both lists and pass over empty references.
 */
#include "core/registry/ObjectRegistration.h"
#include "core/objects/OOBDestroy.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/physics/Gravboost.h"
#include "dog/body/physics/Unbouncable.h"
#include "engine/physics/Body.h"
#include "player/ring/ObjectIndicatorController.h"
#include "presentation/audio/CollisionSound.h"
#include "presentation/effects/DustBurst.h"

static bool IsHere(const Ref<Object>& obj) {
  return bool(obj);
}

void ObjectRegistration::RegisterTaggedObject(Ref<Object> objectRef, TagsEnum tagType) {
  AddRegisteredComponents(objectRef, false);
  // Without an ObjectID the object gets the components but stays out of the lists, and so is
  // neither found by kind nor saved with them.
  if (objectRef->Get<ObjectID>()) registeredTagsObjects[tagType].push_back(objectRef);
}

void ObjectRegistration::RegisterPlaceableObject(Ref<Object> objectRef, TagsEnum tagType) {
  AddRegisteredComponents(objectRef, true);
  // The PlacedObjectID and its UID have to be there before this call.
  const uint64_t id = objectRef->Get<PlacedObjectID>()->GetUID();
  // The newcomer wins: the older object is removed and the entry below goes over to the new one.
  // The same object coming again is no conflict.
  if (const Ref<Object> older = GetPlaceableObjectForUID(id); older && older != objectRef) {
    Log::Error("Attempting to double-register UID: " + std::to_string(id));
    Log::Error("Object already registered: " + ObjectUtil::Describe(older));
    Log::Error("New object: " + ObjectUtil::Describe(objectRef));
    older->Remove();
  }
  UIDPlaceableObjectCache[id] = objectRef;
  registeredPlaceableTagsObjects[tagType].push_back(objectRef);
}

void ObjectRegistration::UnregisterTaggedObject(Ref<Object> objectRef, TagsEnum tagType) {
  std::erase(registeredTagsObjects[tagType], objectRef);
}

void ObjectRegistration::UnregisterPlaceableObject(Ref<Object> objectRef, TagsEnum tagType) {
  const auto id = objectRef->Get<PlacedObjectID>();
  if (!id) return;
  // The entry goes only if it is still this object's. One that lost its UID to a newcomer would
  // otherwise take the newcomer's entry with it.
  if (const auto entry = UIDPlaceableObjectCache.find(id->GetUID());
      entry != UIDPlaceableObjectCache.end() && entry->second == objectRef)
    UIDPlaceableObjectCache.erase(entry);
  std::erase(registeredPlaceableTagsObjects[tagType], objectRef);
}

// ALL gathers every kind, free objects before placed ones. During shutdown the answer is empty. It
// is a copy, so callers may register and remove on the way.
std::vector<Ref<Object>> ObjectRegistration::GetAllObjectsForTag(TagsEnum tagType) const {
  std::vector<Ref<Object>> all;
  if (isShuttingDown) return all;
  for (const Lists* lists : {&registeredTagsObjects, &registeredPlaceableTagsObjects})
    for (const auto& [kind, objects] : *lists)
      if (kind == tagType || tagType == TagsEnum::ALL) std::ranges::copy_if(objects, std::back_inserter(all), IsHere);
  return all;
}

// ALL is not a kind here and gives false. Any other kind needs its entry in the lists, even an
// empty one, since at throws where it finds none.
bool ObjectRegistration::DoObjectsExistForTag(TagsEnum tag) const {
  return tag != TagsEnum::ALL && (std::ranges::any_of(registeredTagsObjects.at(tag), IsHere) ||
                                  std::ranges::any_of(registeredPlaceableTagsObjects.at(tag), IsHere));
}

bool ObjectRegistration::DoObjectsExistForTags(const std::vector<TagsEnum>& tagsList) const {
  // An empty list asks for nothing and gives true.
  return std::ranges::all_of(tagsList, [&](TagsEnum tag) { return DoObjectsExistForTag(tag); });
}

bool ObjectRegistration::DoFreeObjectsExistForTag(TagsEnum tag, uint64_t existingDogUID) const {
  if (!DoObjectsExistForTag(tag)) return false;
  return std::ranges::any_of(GetAllObjectsForTag(tag), [&](const Ref<Object>& found) {
    // What has no InteractableBase counts as free.
    const auto interactable = found->Get<InteractableBase>();
    return !interactable || !interactable->IsObjectInUseByAnotherDog(existingDogUID);
  });
}

// --- what all registered objects have

template <class T>
static void AddWhereMissing(Ref<Object> obj) {
  if (obj && !obj->Get<T>()) obj->Add<T>();
}

template <class T>
static void AddComponentToAllRigidbodies(Ref<Object> obj) {
  if (obj->Get<Body>()) AddWhereMissing<T>(obj);
  for (const Ref<Body>& body : obj->GetAllBelow<Body>()) AddWhereMissing<T>(body->object);
}

/// To the dog's body segments, and to each leg and all that hangs beside it.
template <class T>
static void AddComponentToAllRigidbodiesDog(Ref<Object> obj) {
  const auto legs = obj->Get<LegController>();
  if (!legs) return;
  AddWhereMissing<T>(legs->bodyBack);
  AddWhereMissing<T>(legs->bodyFront);
  for (const Ref<Object>& leg : legs->GetAllLegs())
    for (const Ref<Object>& part : leg->Parent()->Children()) AddWhereMissing<T>(part);
}

void ObjectRegistration::AddRegisteredComponents(Ref<Object> obj, bool placeableObject) {
  AddWhereMissing<OOBDestroy>(obj);
  if (obj->tag == Tags::DOG) {
    AddWhereMissing<GravboostDog>(obj);
    AddComponentToAllRigidbodiesDog<UnbouncableDog>(obj);
    AddWhereMissing<DustBurstController>(obj);
    AddWhereMissing<ObjectIndicatorController>(obj);
    AddComponentToAllRigidbodiesDog<DustBurst>(obj);
    AddComponentToAllRigidbodies<CollisionSound>(obj);
    return;
  }
  const auto interactable = obj->Get<InteractableBase>();
  // Anything but a dog that lacks an InteractableBase gets OOBDestroy alone.
  if (!interactable) return;
  if (interactable->applyRegisteredComponentsToChildren) {
    AddComponentToAllRigidbodies<Gravboost>(obj);
    AddComponentToAllRigidbodies<Unbouncable>(obj);
    AddComponentToAllRigidbodies<CollisionSound>(obj);
    AddWhereMissing<DustBurstController>(obj);
    AddComponentToAllRigidbodies<DustBurst>(obj);
  }
  // Called whether or not the components above were wanted, and after them, so it can rely on
  // those that were added.
  interactable->OnRegisteredComponentsAdded();
  if (!placeableObject) AddWhereMissing<ObjectIndicatorController>(obj);
}
