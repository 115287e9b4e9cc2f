#include "dog/registry/storage/DogStorage.h"

#include "breeding/cocoon/Cocoon.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "player/camera/FocusPlaces.h"
#include "player/camera/PenFocus.h"
#include "player/inventory/InventoryManager.h"
#include "progression/ghosts/GhostManager.h"

// --- the lists

bool DogStorage::AnyIsOn(std::initializer_list<DogLabelType> types) const {
  return std::ranges::any_of(types, [&](DogLabelType type) { return activeTabTypes.contains(type); });
}

bool DogStorage::FiltersByLabel() const {
  using enum DogLabelType;
  return AnyIsOn({STAR, CIRCLE, SQUARE, SQUISHED_OVAL, DIAMOND, TRIANGLE});
}

std::vector<StorageEntry> DogStorage::AtHome() const {
  std::vector<StorageEntry> entries;
  if (currentHeaderType == HeaderType::DOGS) {
    const auto dogs = Global<DogRegistration>();
    for (const uint64_t id : dogs->GetOrderedDogUIDs()) entries.push_back({id});
    for (const uint64_t id : dogs->GetListOfOwnedDogsBeingLoaded())
      if (!dogs->lineup.Has(id) && dogs->roster.IsDogUIDOwned(id)) entries.push_back({id});
    return entries;
  }

  const ObjectRegistration& registry = *ObjectRegistration::registryRef;
  const auto IsListed = [&](DogLabelType kind) {
    return activeTabTypes.contains(kind) || !AnyIsOn({DogLabelType::CORE, DogLabelType::MEMORIAL});
  };
  if (const auto ghosts = GlobalIfAny<GhostManager>(); ghosts && IsListed(DogLabelType::MEMORIAL))
    for (const uint64_t id : ghosts->GetAllMemorialIDs())
      if (const Ref<Object> placed = registry.GetPlaceableObjectForUID(id))
        entries.push_back({.memorial = placed->Get<DogMemorial>()});
  if (IsListed(DogLabelType::CORE))
    for (const Ref<Object>& core : registry.GetAllObjectsForTag(TagsEnum::DOG_CORE))
      if (core) entries.push_back({.coreObject = core->Get<DogCore>()});
  return entries;
}

std::vector<StorageEntry> DogStorage::Stored() const {
  std::vector<StorageEntry> entries;
  const bool byLabel = FiltersByLabel();
  if (currentHeaderType == HeaderType::CORES) {
    for (SaveableDogCore* core : Global<InventoryManager>()->playerInventory.GetHeldDogCores())
      if (!byLabel || activeTabTypes.contains(core->labelType)) entries.push_back({.heldCore = core});
    return entries;
  }

  const auto dogs = Global<DogRegistration>();
  const std::vector<uint64_t> coming = dogs->GetListOfOwnedDogsBeingLoaded();
  const bool byCocoon = activeTabTypes.contains(DogLabelType::COCOON);
  for (const uint64_t id : dogs->roster.OwnedDogIDs()) {
    const SaveableDog& dog = *dogs->GetSaveableDogFromID(id);
    if (dog.inWorld || std::ranges::count(coming, id)) continue;
    const StorageEntry entry{id};
    if ((!byLabel && !byCocoon) || (byCocoon && dog.inCocoon) || activeTabTypes.contains(entry.Label()))
      entries.push_back(entry);
  }
  return entries;
}

// --- storing

bool DogStorage::CanStore(const StorageEntry& entry) {
  const SaveableDog* dog = entry.Dog();
  if (!dog) return entry.coreObject || entry.memorial;
  return dog->inWorld && !dog->isGhost && !Global<DogRegistration>()->IsGivenDogBeingLoaded(dog->dogID);
}

bool DogStorage::Store(const StorageEntry& entry) {
  if (!CanStore(entry)) return false;
  if (entry.dogID) {
    Global<DogRegistration>()->StoreDog(*entry.dogID);
  } else if (entry.coreObject) {
    entry.coreObject->object->Remove();  // which puts it into the inventory
  } else {
    entry.memorial->OnRemovedFromRoom(false);
    entry.memorial->RemoveCore(true);
  }
  return true;
}

// --- bringing out

bool DogStorage::IsHouseFull() {
  const auto dogs = Global<DogRegistration>();
  return dogs->GetNumberOfOwnedAndLoadingDogsMinusGhosts() >= dogs->maxDogs;
}

bool DogStorage::CanBringOut(const StorageEntry& entry) {
  if (!Global<DogHome>()->GetTargetRoom()) return false;  // the player may have taken down the last one
  const SaveableDog* dog = entry.Dog();
  if (!dog) return entry.heldCore;
  return !dog->inWorld && !Global<DogRegistration>()->IsGivenDogBeingLoaded(dog->dogID) && !IsHouseFull();
}

/// Who looks into a den gets the room in which it stands.
static Ref<Object> RoomInView() {
  const auto home = Global<DogHome>();
  const auto camera = PenFocus::Of(home->object->world);
  const Ref<Object> room = camera ? FocusPlaces::RoomOf(camera->GetLastFocusedRoom()) : nullptr;
  return room && room->Get<BuildObjectInfo>() ? room : home->GetTargetRoom();
}

static Ref<Object> SpawnInRoom(const char* itemPath, Object& room, float scale = 1) {
  const InventoryItem* item = Global<InventoryManager>()->GetItemForPath(itemPath);
  if (!item) return nullptr;
  const bool isPossible = scale > 0.01f && scale < 10;  // a damaged file may hold any
  const auto scaled = scale != 1 && isPossible ? std::optional(Vector3{scale, scale, scale}) : std::nullopt;
  return Global<DogHome>()->TrySpawnItem(item, DogHome::GetRoomCenter(&room), room.Get<BuildObjectInfo>()->GetUID(),
                                         true, scaled);
}

static bool BringOutCocoon(SaveableDog& dog, Object& room) {
  const Ref<Object> spawned = SpawnInRoom("Items/Special/Cocoon", room, dog.cocoonScale);
  const Ref<Cocoon> cocoon = spawned ? spawned->Get<Cocoon>() : nullptr;
  if (!cocoon) {
    Log::Error("Something went wrong while attempting to bring out a cocoon dog.");
    return false;
  }
  cocoon->associatedDogID = dog.dogID;
  dog.inWorld = true;
  Global<DogRegistration>()->lineup.Add(dog.dogID);
  return true;
}

static bool BringOutCore(const SaveableDogCore& record, Object& room) {
  const Ref<Object> spawned = SpawnInRoom("Items/Special/DogCore", room);
  const Ref<DogCore> core = spawned ? spawned->Get<DogCore>() : nullptr;
  if (!core) {
    Log::Error("Something went wrong while trying to remove a dog core from our inventory through the storage screen.");
    return false;
  }
  core->Load(record);
  Global<InventoryManager>()->playerInventory.RemoveDogCoreFromInventory(&record);
  return true;
}

bool DogStorage::BringOut(const StorageEntry& entry) {
  const Ref<Object> room = RoomInView();
  if (!CanBringOut(entry)) return false;
  if (entry.heldCore) return BringOutCore(*entry.heldCore, *room);
  SaveableDog& dog = *entry.Dog();
  if (dog.inCocoon) return BringOutCocoon(dog, *room);
  Global<DogRegistration>()->RequestNewDog({.pos = DogHome::GetRoomCenter(room), .existingDog = dog});
  return true;
}

// --- the rest

void DogStorage::LetGo(const StorageEntry& entry) {
  if (const SaveableDog* dog = entry.Dog()) {
    const auto dogs = Global<DogRegistration>();
    if (!dog->isGhost) dogs->ReleaseAndRemoveDog(*dog);
    else if (const Ref<Object> ghost = dogs->GetDogFromID(dog->dogID)) Global<GhostManager>()->BanishGhost(ghost);
    else Log::Error("No active dog found for banishment request.");
  } else if (entry.heldCore) {
    Global<InventoryManager>()->playerInventory.RemoveDogCoreFromInventory(entry.heldCore);
  } else if (entry.coreObject) {
    DogRegistration::SafeDestroy(entry.coreObject->object);
  } else if (entry.memorial) {
    entry.memorial->moveCoreToInventory = false;
    entry.memorial->RemoveCore(true);
  }
}

void DogStorage::SetLabel(const StorageEntry& entry, DogLabelType label) {
  if (entry.dogID) Global<DogRegistration>()->SetDogLabel(*entry.dogID, label);
  else if (SaveableDogCore* core = entry.Core()) core->labelType = label;
}
