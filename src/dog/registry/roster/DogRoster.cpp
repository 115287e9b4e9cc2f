#include "dog/registry/roster/DogRoster.h"

#include "engine/base/Log.h"

static void ComplainNotOwned(const std::string& attempt, const SaveableDog& dog) {
  Log::Error("Attempting to " + attempt + (dog.isGhost ? " ghost: " : " dog: ") + std::to_string(dog.dogID) +
             " but it is not in the player's inventory.");
}

void DogRoster::AddOwnedDog(const SaveableDog& newDog) {
  if (!records.try_emplace(newDog.dogID, newDog).second) return;
  std::vector<uint64_t>& ids = newDog.isGhost ? ownedGhostIDs : ownedDogIDs;
  ids.insert(ids.begin(), newDog.dogID);
}

void DogRoster::RemoveOwnedDog(const SaveableDog& dogToRemove) {
  const uint64_t dogID = dogToRemove.dogID;  // the record may be the roster's own
  if (!IsDogUIDOwned(dogID)) return ComplainNotOwned("remove owned", dogToRemove);
  records.erase(dogID);
  std::erase(ownedDogIDs, dogID);
  std::erase(ownedGhostIDs, dogID);
}

void DogRoster::UpdateSaveableDog(const SaveableDog& dog) {
  SaveableDog* own = GetSaveableDogByID(dog.dogID);
  if (!own) return ComplainNotOwned("update saveableDog for", dog);
  if (own != &dog) *own = dog;
}

void DogRoster::OnOwnedDogStored(uint64_t dogID) {
  if (std::ranges::count(ownedGhostIDs, dogID)) return Log::Error("Attempting to store a ghost!");
  if (!std::erase(ownedDogIDs, dogID))
    return Log::Error("Attempting to store an owned dog: " + std::to_string(dogID) +
                      " but it is not in our list of owned dogs.");
  ownedDogIDs.insert(ownedDogIDs.begin(), dogID);
}

SaveableDog* DogRoster::GetSaveableDogByID(uint64_t dogID) {
  const auto found = records.find(dogID);
  return found != records.end() ? &found->second : nullptr;
}
