#include "progression/ghosts/GhostManager.h"

#include "dog/registry/roster/DogRegistration.h"

COMPONENT(GhostManager)

void GhostManager::DespawnOldestGhost() {
  const auto dogs = Global<DogRegistration>();
  const std::vector<uint64_t>& ghosts = dogs->roster.OwnedGhostIDs();
  if (!ghosts.empty()) BanishGhost(dogs->GetDogFromID(ghosts.back()));
}

void GhostManager::BanishGhost(Ref<Object> ghost) {
  const auto dogs = Global<DogRegistration>();
  if (const SaveableDog* record = dogs->GetSaveableDogFromDog(ghost)) dogs->ReleaseAndRemoveDog(*record);
}
