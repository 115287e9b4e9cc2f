/*
 * Keeps two static lists of ids, one of dens and one of rooms where a site is being cleared, and
 * answers from them where a dog can go. Ids are turned into dens afresh at each question, so a den
 * without a placed object is passed over while its entry stays. The questions about access all end
 * in CanDogAccessSpecificDen, which tests the den first and the way to it last.
 */
#include "home/dens/DogDenManager.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"

void DogDenManager::RegisterDen(uint64_t denID) {
  // A second entry is refused, as the loops over denList would otherwise visit that den twice.
  if (std::ranges::count(denList, denID)) Log::Error("Attempting to double-register den: " + std::to_string(denID));
  else denList.push_back(denID);
}

void DogDenManager::RemoveDen(uint64_t denID) {
  if (std::erase(denList, denID) == 0) Log::Error("No den registered for ID: " + std::to_string(denID));
}

Ref<DogDen> DogDenManager::GetDen(uint64_t denUID) {
  const Ref<Object> placed = ObjectRegistration::registryRef->GetPlaceableObjectForUID(denUID);
  return placed ? placed->Get<DogDen>() : nullptr;
}

void DogDenManager::PrepareForTravel() {
  for (const uint64_t denUID : denList)
    if (const Ref<DogDen> den = GetDen(denUID)) den->MarkForTravel();
}

// --- sites

void DogDenManager::RegisterDogClearingArea(uint64_t roomUID) {
  if (IsAreaBeingClearedInRoom(roomUID))
    Log::Error("Attempting to double-register room with den area being cleared: " + std::to_string(roomUID));
  else roomsWhereDogsAreClearingArea.push_back(roomUID);
}

void DogDenManager::UnregisterDogClearingArea(uint64_t roomUID) {
  if (std::erase(roomsWhereDogsAreClearingArea, roomUID) == 0)
    Log::Error(
        "Attempting to unregister a room where dog was attempting to clear a den area, but it was not registered: " +
        std::to_string(roomUID));
}

bool DogDenManager::IsAreaBeingClearedInRoom(std::optional<uint64_t> roomUID) {
  // A missing room counts as one where nobody is clearing.
  return roomUID && std::ranges::count(roomsWhereDogsAreClearingArea, *roomUID);
}

// --- access

static std::optional<uint64_t> RoomOfDen(const DogDen& den) {
  return den.object->Get<BoundingBoxComponent>()->GetRoomUID(false);
}

bool DogDenManager::CanDogAccessSpecificDen(uint64_t dogUID, uint64_t denUID, Requirement requirement) {
  const Ref<DogDen> den = GetDen(denUID);
  // The null test has to come first, because the requirement is called on the den itself. Without
  // a requirement, being placed is enough.
  if (!den || (requirement && !(*den.*requirement)())) return false;
  const auto from = Global<DogHome>()->GetRoomUIDForDog(Global<DogRegistration>()->GetDogFromID(dogUID));
  const auto to = RoomOfDen(*den);
  // Both rooms must be known before they are compared: two empty optionals are equal, so a dog and
  // a den that are both outside of rooms would pass as neighbours. The same room needs no search
  // for pipes.
  return from && to && (from == to || Global<ConstructionManager>()->AreRoomsConnected(*from, *to));
}

std::optional<uint64_t> DogDenManager::CanDogAccessAnyDen(uint64_t dogUID, Requirement requirement) {
  if (denList.empty()) return std::nullopt;
  const auto Passes = [&](uint64_t denUID) { return CanDogAccessSpecificDen(dogUID, denUID, requirement); };
  const auto own = DenInteriorManager::GetUIDForDenObjectIsInsideOf(Global<DogRegistration>()->GetDogFromID(dogUID));
  // Its own den gets no exemption. If that one fails the requirement, the search goes on through
  // the list in order of registration.
  if (own && Passes(*own)) return own;
  const auto first = std::ranges::find_if(denList, Passes);
  return first != denList.end() ? std::optional(*first) : std::nullopt;
}

std::optional<uint64_t> DogDenManager::CanDogAccessAnyCompletedDen(uint64_t dogUID) {
  return CanDogAccessAnyDen(dogUID, &DogDen::IsCompleted);
}

std::optional<uint64_t> DogDenManager::CanDogAccessAndExpandAnyCompletedDen(uint64_t dogUID) {
  return CanDogAccessAnyDen(dogUID, &DogDen::IsExpandable);
}

std::vector<Ref<DogDen>> DogDenManager::GetAllAccessibleIncompleteDensInRoom(uint64_t dogUID, uint64_t roomUID) {
  std::vector<Ref<DogDen>> dens;
  for (const uint64_t denUID : denList) {
    const Ref<DogDen> den = GetDen(denUID);
    // An empty room never equals roomUID, so dens outside of rooms drop out here. The dog itself
    // may be in another room, as long as that is connected.
    if (den && !den->IsCompleted() && RoomOfDen(*den) == roomUID && CanDogAccessSpecificDen(dogUID, denUID))
      dens.push_back(den);
  }
  return dens;
}
