/*
 * Compares the records of owned dogs with the bodies and cocoons in the world, and looks for dog
 * cores that exist twice. Faults checks only in a started scene at home and joins the sentences of
 * both searches. Since missing dogs are timed from call to call in missedSince, it depends on
 * being asked regularly.
 */
#include "app/developer/Ledger.h"

#include <set>

#include "core/registry/ObjectRegistration.h"
#include "dog/registry/memorials/CoreKeeper.h"
#include "dog/registry/roster/DogRegistration.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"

std::string Ledger::Faults() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!scene || !scene->sceneStarted || !dogs || !dogs->IsAtHome()) {
    // Time spent elsewhere must not count as time missing at home.
    missedSince.clear();
    return "";
  }
  return FaultsOfDogs() + FaultsOfCores();
}

std::string Ledger::FaultsOfDogs() {
  static constexpr double patience = 20;  // a body is made anew, or comes out of its egg
  const auto dogs = Global<DogRegistration>();
  std::map<uint64_t, int> bodies;
  for (const Ref<Object>& dog : dogs->GetAllDogs()) ++bodies[dogs->GetIDFromDog(dog)];
  std::string faults;
  for (const uint64_t id : dogs->roster.OwnedDogIDs()) {
    const SaveableDog& record = *dogs->GetSaveableDogFromID(id);
    // A cocoon counts as a body, so a dog in its cocoon is not missing.
    const int present = bodies[id] + bool(dogs->GetCocoonFromID(id));
    const bool isHatching = dogs->AnyDogHatching();  // from a cocoon that is still there
    if (present > 1 && !isHatching) faults += record.dogName + " is there twice.\n";
    // Being present, not belonging in the world or still loading stops the timing. Otherwise
    // try_emplace keeps the first moment: a dog missed since 100 is reported once the clock has
    // passed 120.
    if (present > 0 || !record.inWorld || dogs->IsGivenDogBeingLoaded(id)) missedSince.erase(id);
    else if (world.clock.now - missedSince.try_emplace(id, world.clock.now).first->second > patience)
      faults += record.dogName + " should be at home, and is not.\n";
  }
  return faults;
}

std::string Ledger::FaultsOfCores() {
  std::set<std::string> seen;
  std::string faults;
  // Two cores count as the same when name and genes, joined together, are equal. Held cores and
  // those in keepers share one set, so a core in both places is found.
  const auto Note = [&](const SaveableDogCore& core) {
    if (!seen.insert(core.dogName + core.dogGene.dogGene).second)
      faults += "The core of " + core.dogName + " is there twice.\n";
  };
  for (const SaveableDogCore* core : Global<InventoryManager>()->playerInventory.GetHeldDogCores()) Note(*core);
  for (const Ref<CoreKeeper>& keeper : world.FindComponents<CoreKeeper>()) Note(keeper->dog);
  return faults;
}
