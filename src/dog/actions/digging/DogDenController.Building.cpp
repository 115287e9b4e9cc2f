// How a dog finds the site of a den or a hole, and what it leaves there.
#include "dog/actions/digging/DogDenController.h"
#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "core/util/ListUtil.h"
#include "dog/actions/digging/DenSites.h"
#include "dog/actions/digging/DogBehaviorCreateBuildableObject.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/sound/Sound.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenManager.h"
#include "home/dens/Hole.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "progression/goals/GoalsController.h"

static constexpr Vector3 aboveFloor{0, 0.2f, 0};  // walks look down for the floor of their goal

// Walks depth first through the attached rooms. The result doubles as the list of visited rooms:
// without the check for a known room, two rooms attached to each other would recurse forever.
static void CollectRooms(uint64_t roomUID, std::vector<Ref<RoomBase>>& rooms) {
  const ConstructionManager& home = *Global<ConstructionManager>();
  const Ref<RoomBase> room = home.GetRoomForUID(roomUID);
  if (!room || std::ranges::count(rooms, room)) return;
  rooms.push_back(room);
  for (const uint64_t next : home.GetAllAttachedRooms(roomUID)) CollectRooms(next, rooms);
}

/// Its own one first; none while it is in a pipe.
std::vector<Ref<RoomBase>> DogDenController::ReachableRooms() const {
  std::vector<Ref<RoomBase>> rooms;
  // The flag depends on whether the dog is in a den. Without a room UID the list stays empty, and
  // the reserving steps then fail as if no room had space.
  if (const auto own = object->Get<BoundingBoxComponent>()->GetRoomUID(!IsInDen())) CollectRooms(*own, rooms);
  return rooms;
}

bool DogDenController::TryReserve(Work& work, RoomBase& room, const RoomCustomizationObject& entry, Cell cell,
                                  int rotation) {
  const auto position = ObjectPlacementManager::ReserveSpaceForObject(DogID(), room, entry, cell, rotation);
  if (!position) return false;
  // Must be set before the next call, which puts the focus target at storedPosition.
  work.storedPosition = *position + aboveFloor;
  // Den and hole are told apart by address, so callers have to pass *dogDen itself and not a copy;
  // otherwise the room would not be marked as being cleared.
  work.StoreRoomCustomizationObject({&entry, &room, cell, rotation}, &entry == dogDen);
  return true;
}

// Turns the reservation into a real object. Null means that there was no site or that placing
// failed; the dog has then been interrupted already, so callers just return.
Ref<Object> DogDenController::PlaceStoredObject(Work& work) {
  work.ReleaseReservedTiles();
  const Work::Site site = work.GetStoredSite();
  ObjectPlacementManager::Info placed;
  if (site.room) {
    // The dog's own reservation is lifted first, because the object is to stand on those same
    // tiles.
    site.room->ReleaseAllTilesDogHasReservedForPlacement(DogID());
    placed =
        ObjectPlacementManager::PlaceObjectManually(*site.room, *site.entry, site.gridPos, site.rotationValue, true);
  }
  if (!placed) Mind().Interrupt();
  return placed ? placed->objectRef : nullptr;
}

// --- dens

float DogDenController::ScoreRoomForDen(const RoomBase& room) const {
  const DogPersonality& personality = object->Get<DoggyBrain>()->personality;
  const float eachDen = personality.Is(SocialPersonalityType::SOCIAL)  ? socialDogNearbyDenMultiplier
                        : personality.Is(SocialPersonalityType::ALOOF) ? aloofDogNearbyDenMultiplier
                                                                       : 1;
  // The multiplier applies once for each den. With a base of 1 and two dens, an aloof dog gets
  // 0.25 * 0.25 = 0.0625, a social one 1.5 * 1.5 = 2.25 and any other 1.
  return baseRoomScoreForDen * std::pow(eachDen, float(room.GetNumberOfDens(false)));
}

void DogDenController::ReserveDenArea(Work& work) {
  std::vector<Ref<RoomBase>> rooms = ReachableRooms();
  // Rooms that have their full number of dens drop out, and so do those where a site is being
  // cleared, as only one may be cleared in a room at a time.
  std::erase_if(rooms, [](const Ref<RoomBase>& room) {
    return room->GetNumberOfDens(false) >= room->GetNumberOfDensToBuild() ||
           DogDenManager::IsAreaBeingClearedInRoom(room->GetUID());
  });
  std::ranges::stable_sort(rooms, {}, [&](const Ref<RoomBase>& room) { return ScoreRoomForDen(*room); });
  for (const Ref<RoomBase>& room : rooms)
    if (TryReserveDenAreaInRoom(work, *room)) return;
  // With no site in any reachable room the whole fixation ends, not just this behaviour, or the
  // dog would come straight back to the same search.
  object->Get<DogAI>()->OnFixationDone();
}

bool DogDenController::CanWalkTo(Vector3 floorPoint) const {
  // An empty path means that the point cannot be reached.
  return !Global<NavmeshHelper>()->GetPath(object, floorPoint + aboveFloor).empty();
}

/// Or else nobody could ever finish it, or go in.
bool DogDenController::IsMouthOfDenFree(RoomBase& room, Cell site, int rotation) const {
  // This only asks for the position and reserves nothing, so a rejected site needs no undoing.
  const auto place = ObjectPlacementManager::CanReserveSpaceForObject(room, *dogDen, site, rotation);
  return place &&
         CanWalkTo(*place + Quaternion::FromAngles({0, float(rotation), 0}) * Vector3{0, 0, -DogDen::mouthReach});
}

// Collects the cells with a positive weight and draws among them until one can be walked to and
// has a free mouth. If reserving that one fails, the room is given up and no other cell is drawn.
bool DogDenController::TryReserveDenAreaInRoom(Work& work, RoomBase& room) {
  const DenSites rules(room, GetGridSizeForFootprintBounds(dogDen->footprint, 0, 1));
  std::vector<Cell> sites;
  std::vector<float> weights;
  room.groundPlacementGrid.EachCell([&](Cell site) {
    const float weight = rules.GetWeight(site);
    // Cells of weight 0 stay out, so the loop below ends as soon as the real candidates are used
    // up.
    if (weight <= 0) return;
    sites.push_back(site);
    weights.push_back(weight);
  });
  while (!sites.empty()) {  // paths are dear, so only a site that is drawn is asked for one
    int index = 0;
    const Cell site = ListUtil::GetWeightedRandom(sites, weights, Dice(), &index);
    const int rotation = rules.GetRotationValueForPosition(site);
    if (CanWalkTo(room.GetWorldPositionForGridSquare(site)) && IsMouthOfDenFree(room, site, rotation))
      return TryReserve(work, room, *dogDen, site, rotation);
    // Both lists lose the same index, because a weight belongs to the site at its own position.
    // Each rejected draw shortens them, so the loop must end.
    sites.erase(sites.begin() + index);
    weights.erase(weights.begin() + index);
  }
  return false;
}

void DogDenController::CreateDen(Work& work) {
  const Ref<Object> den = PlaceStoredObject(work);
  if (!den) return;
  // Dens are registered under their placed ID, the same one that GetCurrentlyOccupiedDen answers.
  DogDenManager::RegisterDen(den->Get<PlacedObjectID>()->GetUID());
  den->Get<DogDen>()->SetStage(DenStage::CLEARED);
  object->world.Get<Sound>().PlayAt(dirtPatchCreateSound, den->Position());
  Make(clearedAreaParticles, den->Position());
}

void DogDenController::FinalizeDenConstruction(Ref<Object> den, Callback callback) {
  // Goes to the root first, so the caller may pass a part of the den.
  den->Root().Get<DogDen>()->FinalizeDenConstruction(object, std::move(callback));
}

// --- holes

bool DogDenController::CanDigHole(RoomBase& room, Cell square) const {
  // Tests with rotation 0, the same that holes are reserved with.
  return ObjectPlacementManager::CanReserveSpaceForObject(room, *hole, square, 0).has_value();
}

void DogDenController::ReserveHoleArea(Work& work) {
  const std::vector<Ref<RoomBase>> rooms = ReachableRooms();
  // The wanted square is used up here, so a repeated step would choose freely. While it is set,
  // only that square in the stored room is tried, with no fallback to a random place.
  const std::optional<Cell> wanted = std::exchange(work.storedGridSquare, std::nullopt);
  for (const Ref<RoomBase>& room : rooms)
    if (wanted ? room->GetUID() == work.storedRoomUID && TryReserve(work, *room, *hole, *wanted, 0)
               : TryReserveHoleLocationInRoom(work, *room))
      return;
  Mind().Interrupt();
}

/// Any row that has room, and any place in it.
bool DogDenController::TryReserveHoleLocationInRoom(Work& work, RoomBase& room) {
  const Cell floor = ObjectPlacementManager::GetGridProperties(room).count;
  const auto Shuffled = [&](int count) {
    std::vector<int> numbers(count);
    std::iota(numbers.begin(), numbers.end(), 0);
    ListUtil::ShuffleList(numbers, Dice());
    return numbers;
  };
  // Both orders are shuffled once and each square is tried at most once: a floor of 20 by 30 costs
  // up to 600 attempts before the room counts as full.
  const std::vector<int> rows = Shuffled(floor.x), cells = Shuffled(floor.y);
  for (const int x : rows)
    for (const int y : cells)
      if (TryReserve(work, room, *hole, {x, y}, 0)) return true;
  return false;
}

void DogDenController::CreateHole(Work& work) {
  const Ref<Object> dug = PlaceStoredObject(work);
  if (!dug) return;
  dug->Get<Hole>()->CreateClumps();
  dug->Get<Hole>()->SetStage(HoleStage::EMPTY);
  // Reported only after the hole has really been placed, so failed attempts do not count towards
  // the goal.
  GoalsController::ReportGoalEvent(GoalCondition::DIG_HOLE, 1);
  object->world.Get<Sound>().PlayAt(holeCreateSound, dug->Position());
}
