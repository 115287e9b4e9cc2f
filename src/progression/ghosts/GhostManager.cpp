#include "progression/ghosts/GhostManager.h"

#include "dog/registry/roster/DogRegistration.h"

COMPONENT(GhostManager)

void GhostManager::DespawnOldestGhost() {
  const std::vector<uint64_t>& ghosts = Global<DogRegistration>()->roster.OwnedGhostIDs();
  if (!ghosts.empty()) BanishGhost(ghosts.back());
}

void GhostManager::BanishGhost(uint64_t ghostID) {
  const auto dogs = Global<DogRegistration>();
  if (const SaveableDog* ghost = dogs->GetSaveableDogFromID(ghostID)) dogs->ReleaseAndRemoveDog(*ghost);
}
