// Saved things come back, as far as their records make sense.
#include "player/placement/ObjectPlacementManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/RoomCustomizationObject.h"

// Both limits still count as sane. A scale outside them, or one that is not a number, fails the
// comparison in LoadSavedObject and becomes 1.
static constexpr float leastSaneScale = 0.1f, mostSaneScale = 10;

/// The record with an id that is its own among those of the list, and below the counter.
static SaveablePlacedObject WithSoundID(SaveablePlacedObject record, const auto& placed, uint64_t& counter) {
  const bool isTaken = std::ranges::any_of(placed, [&](const auto& info) { return info->objectID == record.UID; });
  // Ids in the upper half of the range are replaced too, so that adding 1 below cannot wrap round
  // to 0 because of a wild record.
  if (isTaken || record.UID > std::numeric_limits<uint64_t>::max() / 2) record.UID = counter;
  // With the counter at 5, a free id 9 is kept and the counter goes to 10; a taken id 3 becomes 5
  // and the counter goes to 6.
  counter = std::max(counter, record.UID + 1);
  return record;
}

void ObjectPlacementManager::LoadSavedObject(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry) {
  // Rounds to the nearest quarter turn, also for negative angles: -100 gives 305, 305 / 90 is 3,
  // and so 270; 350 gives 755, then 8, and 8 % 4 is 0.
  const int rotation = (record.rotationValue % 360 + 360 + 45) / 90 % 4 * 90;
  const float scale = record.scaleValue >= leastSaneScale && record.scaleValue <= mostSaneScale ? record.scaleValue : 1;
  const GridProperties grid = GetGridProperties(room);
  const Cell size = GetGridSizeForFootprintBounds(entry.footprint, rotation, scale);
  const Cell saved{record.gridPos.x, record.gridPos.y}, cell = grid.PushedInside(saved, size);
  // The grid is asked only if the thing had to be pushed away from its saved cell. At the saved
  // cell itself it goes back without that question.
  const bool isInTheWay = cell != saved && !CanObjectBePlacedOnGrid(room, entry, cell, rotation, scale);
  if (!entry.blueprintObject || !grid.IsLargeEnoughFor(size) || isInTheWay)
    return Log::Warning("There is no place in its room for the saved object " + record.resourceString + ".");
  // The id is settled only after the checks above, so a skipped record does not move the counter.
  const SaveablePlacedObject sound = WithSoundID(record, room.placedObjects, placedObjectIDCounter);
  PlaceObjectManually(room, entry, cell, rotation, false, scale, &sound);
}

void ObjectPlacementManager::LoadSavedPlant(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry) {
  if (entry.objectType != CustomizationType::PLANT) return;
  const SaveablePlacedObject sound = WithSoundID(record, room.placedPlants, placedPlantIDCounter);
  // The saved cell goes in as it is, since PlacePlant itself takes the nearest cell on the grid.
  PlacePlant(room, entry, {record.gridPos.x, record.gridPos.y}, &sound);
}

void ObjectPlacementManager::LoadSavedPuddle(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry) {
  if (entry.objectType != CustomizationType::PUDDLE) return;
  const SaveablePlacedObject sound = WithSoundID(record, room.placedPuddles, placedPuddleIDCounter);
  PlacePuddle(room, entry, {record.gridPos.x, record.gridPos.y}, &sound);
}
