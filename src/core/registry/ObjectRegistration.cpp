#include "core/registry/ObjectRegistration.h"

#include "core/objects/ObjectID.h"
#include "core/util/HighestID.h"
#include "dog/actions/objects/ReservableObject.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/SaveLoadManager.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(ObjectRegistration)

void ObjectRegistration::Created() {
  for (const NamedValue& kind : NamesOf<TagsEnum>()) {
    if (TagsEnum(kind.value) == TagsEnum::ALL) continue;
    registeredTagsObjects[TagsEnum(kind.value)];
    registeredPlaceableTagsObjects[TagsEnum(kind.value)];
  }
  for (uint64_t id = 0; id < numberOfTemporaryIDs; ++id) availableTemporaryIDs.push_back(id);
}

// --- services

void ObjectRegistration::RegisterGlobalObject(Ref<Object> objectRef, GlobalObject objectType) {
  registeredGlobalObjects[objectType] = objectRef;
}

Ref<Object> ObjectRegistration::GetGlobalObject(GlobalObject objectType, bool nullAllowed) const {
  const auto found = registeredGlobalObjects.find(objectType);
  if (found != registeredGlobalObjects.end() && found->second) return found->second;
  if (!nullAllowed) Log::Error("No registered object for type: " + NameOf(objectType));
  return nullptr;
}

// --- ids

void ObjectRegistration::AssignID(Ref<Object> obj, const InventoryItem* itemType, bool useTemporaryID) {
  const Ref<ObjectID> id = obj->Add<ObjectID>();
  id->item = itemType;
  if (useTemporaryID && !availableTemporaryIDs.empty()) id->SetUID(availableTemporaryIDs.front());
  else id->SetUID(IDCounter);
}

void ObjectRegistration::KeepCounterAbove(uint64_t uid) {
  if (uid < highestID) IDCounter = std::max(IDCounter, uid + 1);
}

uint64_t ObjectRegistration::RegisterID(uint64_t uid, Ref<Object> obj) {
  const Ref<Object> owner = GetObjectForUID(uid);
  if ((owner && owner != obj) || uid > highestID) {
    Log::Warning("The id " + std::to_string(uid) + " of \"" + obj->name + "\" is taken. It gets a new one.");
    uid = IDCounter;
  }
  if (IsIDTemporary(uid)) std::erase(availableTemporaryIDs, uid);
  else KeepCounterAbove(uid);
  UIDObjectCache[uid] = obj;
  return uid;
}

bool ObjectRegistration::UnregisterID(uint64_t uid, Ref<Object> obj) {
  if (const Ref<Object> owner = GetObjectForUID(uid); owner && owner != obj) return false;
  if (UIDObjectCache.erase(uid) && IsIDTemporary(uid)) availableTemporaryIDs.push_back(uid);
  return true;
}

void ObjectRegistration::SaveIDCounter(PlayerData& data) const {
  data.IDCounter = IDCounter;
}

void ObjectRegistration::LoadIDCounter(const PlayerData* data) {
  if (!data) return;
  IDCounter = numberOfTemporaryIDs;
  if (data->IDCounter) KeepCounterAbove(data->IDCounter - 1);
  for (const auto& [uid, obj] : UIDObjectCache) KeepCounterAbove(uid);
  if (data->dogs)
    for (const SaveableDog& dog : data->dogs->dogs) KeepCounterAbove(dog.dogID);
  if (const auto& world = data->worldTaggedObjectsHome)
    for (const auto* list : {&world->objects, &world->cocoons})
      for (const SaveableTaggedObject& object : *list) KeepCounterAbove(object.objID);
}

uint64_t ObjectRegistration::GetUIDForObject(Ref<Object> obj) const {
  return obj->Get<ObjectID>()->GetUID();
}

Ref<Object> ObjectRegistration::GetObjectForUID(uint64_t uid) const {
  const auto found = UIDObjectCache.find(uid);
  return found != UIDObjectCache.end() && found->second ? found->second : nullptr;
}

Ref<Object> ObjectRegistration::GetPlaceableObjectForUID(uint64_t uid) const {
  const auto found = UIDPlaceableObjectCache.find(uid);
  return found != UIDPlaceableObjectCache.end() && found->second ? found->second : nullptr;
}

// --- objects that serve one dog at a time

void ObjectRegistration::RegisterReservableObject(Ref<ReservableObject> obj) {
  obj->UID = reservableObjectIDCounter++;
  UIDReservableObjectCache[obj->UID] = obj;
  registeredReservableObjects[obj->objectType].push_back(obj->UID);
}

void ObjectRegistration::UnregisterReservableObject(Ref<ReservableObject> obj) {
  UIDReservableObjectCache.erase(obj->UID);
  std::erase(registeredReservableObjects[obj->objectType], obj->UID);
}

bool ObjectRegistration::DoReservableObjectsExistForType(ReservableObjectType wantedType) const {
  const auto found = registeredReservableObjects.find(wantedType);
  return found != registeredReservableObjects.end() && !found->second.empty();
}

std::vector<Ref<ReservableObject>> ObjectRegistration::GetAllReservableObjectsOfType(
    ReservableObjectType wantedType) const {
  std::vector<Ref<ReservableObject>> all;
  if (DoReservableObjectsExistForType(wantedType))
    for (uint64_t uid : registeredReservableObjects.at(wantedType)) all.push_back(UIDReservableObjectCache.at(uid));
  return all;
}

// --- loading the game

void ObjectRegistration::InitializeSaveLoadManager() {
  saveLoadManager = object->Add<SaveLoadManager>();
}

void ObjectRegistration::LoadData(bool loadPenData, bool fromMainMenu) {
  shouldLoadPenData = loadPenData;
  loadingFromMainMenu = fromMainMenu;
  saveLoadManager->LoadData([registry = Ref(this)](bool result) {
    if (registry) registry->DataLoadedCallback(result);
  });
}

void ObjectRegistration::DataLoadedCallback(bool result) {
  if (!loadingFromMainMenu && result) return saveLoadManager->LoadNonDependentData(shouldLoadPenData);
  const auto transition = Global<SceneTransition>();
  if (!transition) return;
  if (loadingFromMainMenu) transition->OnAllDogsLoaded(true);
  else transition->OnLoadFailed();
}
