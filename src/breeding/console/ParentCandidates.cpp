#include "breeding/console/ParentCandidates.h"

#include "dog/registry/roster/DogRegistration.h"

const char* ParentCandidates::Obstacle(const SaveableDog& dog) {
  if (dog.brain && dog.brain->isDead) return "GUI/GUI_BOX_DEAD";
  if (!dog.brain || dog.brain->dogAge <= DogAge::YOUNG_ADULT) return "GUI/GUI_BOX_NOTOLD";
  return dog.inCocoon ? "GUI/GUI_BOX_COCOON" : nullptr;
}

std::vector<StorageEntry> ParentCandidates::List(std::optional<uint64_t> chosenA,
                                                 std::optional<uint64_t> chosenB) const {
  std::vector<StorageEntry> entries;
  for (const uint64_t dogID : Global<DogRegistration>()->roster.OwnedDogIDs()) {
    const StorageEntry entry{.dogID = dogID};
    if (activeTabTypes.empty() || activeTabTypes.contains(entry.Label()) || dogID == chosenA || dogID == chosenB)
      entries.push_back(entry);
  }
  std::ranges::stable_partition(entries, [](const StorageEntry& entry) { return !Obstacle(*entry.Dog()); });
  return entries;
}
