#include "home/rooms/RoomBase.h"
#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/rooms/SavedWhenPlaced.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"
#include "progression/tutorial/TutorialController.h"

/// They are kept alive by the frame, so a plain pointer will do for one call.
static std::vector<SavedWhenPlaced*> SavingComponentsOf(const Object& obj) {
  std::vector<SavedWhenPlaced*> found;
  for (const Ref<Component>& component : obj.GetAllBelow<Component>(Include::All))
    if (auto* saving = dynamic_cast<SavedWhenPlaced*>(component.Get())) found.push_back(saving);
  return found;
}

/// The ids in those cells, each once, in the order of the cells.
static std::vector<uint64_t> IDsIn(const FloorGrid<std::optional<uint64_t>>& grid, const std::vector<Cell>& cells) {
  std::vector<uint64_t> IDs;
  for (const Cell cell : cells)
    if (grid.Has(cell) && grid[cell] && !std::ranges::count(IDs, *grid[cell])) IDs.push_back(*grid[cell]);
  return IDs;
}

Vector3 RoomBase::GetWorldPositionForGridSquare(Cell gridPos) {
  return ObjectPlacementManager::GetCenterPositionForGridCellAndRoom(gridPos, *this);
}

// --- coming and going

void RoomBase::OnObjectPlaced(const Info& placementInfo, const std::vector<Cell>& placementTiles,
                              const SaveablePlacedObject* existingObject, bool ignoreDogs, bool plant, bool puddle,
                              bool forceClearExistingPlants) {
  const Ref<Object> obj = placementInfo->objectRef;
  const bool isNew = !obj->Get<PlacedObjectID>();
  if (isNew) {
    const auto ID = obj->Add<PlacedObjectID>();
    ID->SetUID(existingObject ? existingObject->UID : ObjectPlacementManager::GetNewPlaceableID(plant, puddle));
    ID->SetResourceString(existingObject ? existingObject->resourceString
                                         : Resources::PathOf(placementInfo->customizationRef));
  }
  placementInfo->objectID = obj->Get<PlacedObjectID>()->GetUID();
  (plant ? placedPlants : puddle ? placedPuddles : placedObjects).push_back(placementInfo);
  if (const auto registration = obj->Get<RegisterTaggedObject>()) registration->Register(false, true);
  if (isNew && existingObject)
    for (SavedWhenPlaced* saving : SavingComponentsOf(*obj)) saving->Load(*existingObject);

  const bool isFurniture = !plant && !puddle;
  if (!isFurniture && !forceClearExistingPlants) return;
  if (isFurniture) {
    ClearSpaceForObject(obj, ignoreDogs);
    InterruptDogsThatReserved(placementTiles, obj);
    if (TutorialController::IsTutorialActive()) TutorialController::OnObjectPlaced(*placementInfo);
  }
  for (const uint64_t UID :
       IDsIn(plantGrid, plant ? placementTiles : GetPlantGridSquaresForPlacementGridSquares(placementTiles)))
    if (const Info covered = GetPlantInfoForUID(UID)) ObjectPlacementManager::RemovePlantManually(covered, *this);
  if (!isFurniture) return;
  for (const uint64_t UID : IDsIn(puddleGrid, GetPuddleGridSquaresForPlacementGridSquares(placementTiles)))
    if (const Info covered = GetPuddleInfoForUID(UID)) ObjectPlacementManager::RemovePuddleManually(covered, *this);
}

void RoomBase::OnObjectRemoved(Info placementInfo, bool fromDestroy, bool fromRoomDestruction, bool forPlants,
                               bool forPuddles) {
  if (const Ref<Object> obj = placementInfo->objectRef) {
    if (fromDestroy)
      for (SavedWhenPlaced* saving : SavingComponentsOf(*obj)) saving->OnRemovedFromRoom(fromRoomDestruction);
    if (const auto registration = obj->Get<RegisterTaggedObject>()) registration->Unregister();
  }
  std::vector<Info>& list = forPlants ? placedPlants : forPuddles ? placedPuddles : placedObjects;
  if (const auto found = std::ranges::find(list, placementInfo->objectID, &PlacedObjectInfo::objectID);
      found != list.end())
    list.erase(found);
  if (fromDestroy && !forPlants && !forPuddles && TutorialController::IsTutorialActive())
    TutorialController::OnObjectRemoved(*placementInfo);
}

void RoomBase::ClearSpaceForObject(Ref<Object> obj, bool ignoreDogs, const std::vector<Ref<Object>>& toIgnore) {
  const Ref<BoundingBoxComponent> space = obj->GetOrAdd<BoundingBoxComponent>();
  space->ForceUpdateBoundingBox();
  for (const Ref<Object>& other : LooseObjects()) {
    if (other == obj || (ignoreDogs && other->tag == Tags::DOG) || other->Get<PlaceableObject>()) continue;
    const auto box = other->Get<BoundingBoxComponent>();
    if (box->CheckBoxIntersect(space) && !box->MoveToGoodLocation(GetUID(), toIgnore)) other->Remove();
  }
}

// --- finding

RoomBase::Info RoomBase::InfoForUID(const std::vector<Info>& list, uint64_t UID) {
  const auto found = std::ranges::find_if(list, [&](const Info& info) { return info->objectID == UID; });
  return found != list.end() ? *found : nullptr;
}

RoomBase::Info RoomBase::GetPlacedObjectInfoForObject(Ref<Object> obj, bool forPlants) const {
  const Ref<PlacedObjectID> ID = obj ? obj->Get<PlacedObjectID>() : nullptr;
  if (!ID) return nullptr;
  // Objects, plants and puddles count for themselves, so the same id may belong to something else.
  const Info info = InfoForUID(forPlants ? placedPlants : placedObjects, ID->GetUID());
  return info && info->objectRef == obj ? info : nullptr;
}

Ref<Object> RoomBase::GetObjectForUID(uint64_t UID) const {
  const Info info = InfoForUID(placedObjects, UID);
  return info ? info->objectRef : nullptr;
}

// --- cells that dogs have reserved

void RoomBase::ReserveTileForPlacement(Cell tile, uint64_t dogUID) {
  if (!reservedTilesForPlacement.emplace(tile, dogUID).second)
    Log::Error("Attempting to reserve a tile for placement, but it's already been reserved.");
}

void RoomBase::ReleaseTileForPlacement(Cell tile) {
  if (reservedTilesForPlacement.erase(tile) == 0)
    Log::Error(
        "Attempting to release a reserved tile for placement, but it doesn't seem to have been reserved to begin "
        "with.");
}

void RoomBase::ReleaseAllTilesDogHasReservedForPlacement(uint64_t dogUID) {
  std::erase_if(reservedTilesForPlacement, [&](const auto& entry) { return entry.second == dogUID; });
}

void RoomBase::InterruptDogsThatReserved(const std::vector<Cell>& tiles, Ref<Object> cause) {
  std::vector<uint64_t> owners;
  for (const Cell tile : tiles)
    if (const auto found = reservedTilesForPlacement.find(tile);
        found != reservedTilesForPlacement.end() && !std::ranges::count(owners, found->second))
      owners.push_back(found->second);
  for (const uint64_t dogID : owners) {
    const Ref<Object> dog = Global<DogRegistration>()->GetDogFromID(dogID);
    if (const Ref<DogAI> AI = dog ? dog->Get<DogAI>() : nullptr) AI->ForceInterruptBehavior(cause);
  }
}

// --- saved games

RoomBase::Records RoomBase::RecordsOf(const std::vector<Info>& list) {
  Records records;
  for (const Info& info : list) {
    if (!info->objectRef) continue;
    const std::vector<SavedWhenPlaced*> saving = SavingComponentsOf(*info->objectRef);
    if (!std::ranges::all_of(saving, &SavedWhenPlaced::IsWorthSaving)) continue;
    SaveablePlacedObject& record = records.emplace_back();
    record.UID = info->objectID.value_or(0);
    record.resourceString = info->objectRef->Get<PlacedObjectID>()->GetResourceString();
    record.scaleValue = info->scale;
    record.rotationValue = info->rotationValue;
    record.gridPos = {info->gridPos.x, info->gridPos.y};
    for (const SavedWhenPlaced* component : saving) component->Save(record);
    if (saving.size() > 1)
      Log::Error("Attempting to save multiple components on the same object: " + info->objectRef->name +
                 " This will most likely result in a saved data clash!");
  }
  return records;
}

RoomBase::Records RoomBase::GetSaveablePlacedObjects() const {
  return RecordsOf(placedObjects);
}

RoomBase::Records RoomBase::GetSaveablePlacedPlants() const {
  return RecordsOf(placedPlants);
}

RoomBase::Records RoomBase::GetSaveablePlacedPuddles() const {
  return RecordsOf(placedPuddles);
}

static void LoadEach(RoomBase& room, const RoomBase::Records& records,
                     void (*load)(RoomBase&, const SaveablePlacedObject&, const RoomCustomizationObject&)) {
  for (const SaveablePlacedObject& record : records) {
    const auto* entry = Global<InventoryManager>()->GetCustomizationObjectForPath(record.resourceString);
    if (entry) load(room, record, *entry);
    else Log::Error("Save file had a null object associated with it. Ignoring.");
  }
}

void RoomBase::LoadSavedPlacedObjects(const Records& objects) {
  LoadEach(*this, objects, ObjectPlacementManager::LoadSavedObject);
}

void RoomBase::LoadSavedPlacedPlants(const Records& plants) {
  LoadEach(*this, plants, ObjectPlacementManager::LoadSavedPlant);
}

void RoomBase::LoadSavedPlacedPuddles(const Records& puddles) {
  LoadEach(*this, puddles, ObjectPlacementManager::LoadSavedPuddle);
}
