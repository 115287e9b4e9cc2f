/*
 * Enters an object into the registry and takes it out again, with what has to follow in the
 * roster, the inventory and the scene. Enabled asks for a registration, AfterFrame carries it out,
 * and Removed leads to Unregister. Flags decide the way out: SetSafeDestroy and a scene being left
 * each keep the object from the inventory, and the second also stops the replacement.
 */
#include "core/objects/RegisterTaggedObject.h"

#include "breeding/cocoon/Cocoon.h"
#include "breeding/eggs/DogEgg.h"
#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(RegisterTaggedObject)

void RegisterTaggedObject::Enabled() {
  needsRegistration = !placeableObject;
  transitionRef = GlobalIfAny<SceneTransition>();
}

void RegisterTaggedObject::AfterFrame() {
  if (needsRegistration) Register(true, true);
}

void RegisterTaggedObject::Register(bool automatic, bool playerOwned) {
  // Cleared before the checks, so a manual registration in the first frame takes the place of the
  // automatic one. The other flag then turns repeated calls away until Unregister.
  needsRegistration = false;
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  if (!registry || registered || (objectType == TagsEnum::DOG && automatic)) return;
  registered = true;
  if (objectType == TagsEnum::ALL) return Log::Error("Invalid tag type ALL for object registration.");

  if (placeableObject) registry->RegisterPlaceableObject(object, objectType);
  else if (playerOwned) registry->RegisterTaggedObject(object, objectType);

  if (objectType == TagsEnum::DOG) {
    if (const auto dogs = Global<DogRegistration>()) dogs->RegisterDog(object, playerOwned);
  } else if (!object->Get<BoundingBoxComponent>()) {
    object->Add<BoundingBoxComponent>();
  }
}

void RegisterTaggedObject::SetSafeDestroy(bool fromTravel) {
  safeDestroy = true;
  // A later call with false doesn't take back an earlier mark for travel.
  safeDestroyFromTravel |= fromTravel;
}

/// The world's own word counts too: the transition may be gone before this object.
bool RegisterTaggedObject::IsLeavingScene() const {
  return object->world.CurrentEnding() != Ending::None || (transitionRef && transitionRef->isTransitioning);
}

bool RegisterTaggedObject::ReturnsToInventory() const {
  return !placeableObject && !safeDestroy && !IsLeavingScene() && object->tag != Tags::POOP &&
         object->tag != Tags::DIRT_CLUMP;
}

void RegisterTaggedObject::Removed() {
  const bool isQuitting = object->world.CurrentEnding() == Ending::Application;
  // Placed objects are not unregistered by their removal; that takes a call to Unregister. When
  // the application quits, free ones aren't either.
  if (!placeableObject && !isQuitting) Unregister();
}

void RegisterTaggedObject::Unregister() {
  registered = false;
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  if (!registry) return;
  if (objectType == TagsEnum::DOG) UnregisterDog();
  if (objectType == TagsEnum::COCOON) UnregisterCocoon();
  if (placeableObject) return registry->UnregisterPlaceableObject(object, objectType);
  registry->UnregisterTaggedObject(object, objectType);
  if (ReturnsToInventory()) ReturnToInventory(*object);
  // SetSafeDestroy has no say here: food made by ConvertObjectToFood is marked with it and still
  // leaves its bones.
  if (spawnOnDestroy && !IsLeavingScene()) SpawnReplacement();
}

void RegisterTaggedObject::UnregisterDog() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!dogs) return;
  if (!safeDestroy && !IsLeavingScene()) dogs->SaveDog(object, false, false, true);
  dogs->OnDogRemoved(object, safeDestroyFromTravel);
}

void RegisterTaggedObject::UnregisterCocoon() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  const auto cocoon = object->Get<Cocoon>();
  if (!dogs || !cocoon || cocoon->hasRequestedHatchling) return;
  // LoadCocoons expects a cocoon for each owned dog that counts as in the world and in a cocoon,
  // so a dog whose cocoon is put away must stop counting as in the world.
  if (!safeDestroy && !IsLeavingScene())
    if (SaveableDog* record = dogs->GetSaveableDogFromID(cocoon->associatedDogID)) record->inWorld = false;
  dogs->OnCocoonRemoved(object, cocoon->associatedDogID);
}

void RegisterTaggedObject::ReturnToInventory(const Object& obj) {
  const auto manager = GlobalIfAny<InventoryManager>();
  if (!manager) return;
  // Egg and core are tried before the plain item, or what is in them would be lost when they have
  // an ObjectID too.
  if (const auto egg = obj.Get<DogEgg>()) egg->HandOver();
  else if (const auto core = obj.Get<DogCore>()) manager->playerInventory.AddDogCoreToInventory(core->Save(), false);
  else if (const auto id = obj.Get<ObjectID>()) manager->playerInventory.AddObjectToIventory(id->item, 1, false);
}

void RegisterTaggedObject::SpawnReplacement() {
  const auto home = Global<DogHome>();
  const auto box = object->Get<BoundingBoxComponent>();
  const Vector3 place = box ? box->GetBoxCenter() : object->Position();
  const Ref<Object> spawned = home ? home->TrySpawnItem(spawnOnDestroy, place, std::nullopt, true) : nullptr;
  const auto newCore = spawned ? spawned->Get<DogCore>() : nullptr;
  const auto oldCore = object->Get<DogCore>();
  // From core to core, the dog's data moves over before the new one is registered and can be
  // saved.
  if (newCore && oldCore) newCore->TransferDogDataFromCore(*oldCore);
  if (const auto registration = spawned ? spawned->Get<RegisterTaggedObject>() : nullptr)
    registration->ManualRegister(true);  // this frame's turn is over, and the next one may be saved
}
