#include "breeding/eggs/Incubator.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

/// Sets the stage for eggs and cocoons, and counts what must never be lost or doubled. Scripts make it in any home.
class Nursery : public Component {
 public:
  void EachFrame() override {
    const auto dogs = Global<DogRegistration>();
    ownedDogs = int(dogs->roster.OwnedDogIDs().size());
    dogsAtHome = dogs->GetInWorldOwnedDogsCount();
    heldEggs = Global<InventoryManager>()->playerInventory.GetNumberOfHeldEggs(true);
    const SaveableDog* newest = Newest();
    newestAge = newest && newest->brain ? newest->brain->dogAge : DogAge::NONE;
    newestName = newest ? newest->dogName : "";
  }

 private:
  static SaveableDog* Newest() {
    const auto dogs = Global<DogRegistration>();
    return dogs->roster.OwnedDogIDs().empty() ? nullptr : dogs->GetSaveableDogFromID(dogs->roster.OwnedDogIDs()[0]);
  }

  void PlaceIncubator() {
    RoomBase& room = *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
    const Cell cells = ObjectPlacementManager::GetGridProperties(room).count;
    const auto* entry = Resources::Load<RoomCustomizationObject>("RoomCustomization/Misc/Incubator");
    ObjectPlacementManager::PlaceObjectManually(room, *entry, {cells.x / 4, cells.y / 2}, 0, true);
  }

  /// As it comes from the breeding centre.
  void GiveEgg() {
    Global<InventoryManager>()->playerInventory.AddEggToInventory(
        {.associatedGene = Pedigree(object->world.random.Next()).LitterOf(6).front(),
         .floraPool = {"GutFlora/Blusher", "GutFlora/Podge"},
         .fertilized = true},
        false);
  }

  void MakeNewestReady() {
    Global<DogRegistration>()->GetDogFromID(Newest()->dogID)->Get<DoggyBrain>()->SetDogAgeProgressToCocoonable();
  }

  CALLS(PlaceIncubator, GiveEgg, MakeNewestReady)

  int ownedDogs = 0, dogsAtHome = 0, heldEggs = 0;
  DogAge newestAge = DogAge::NONE;
  std::string newestName;
  FIELDS(ownedDogs, dogsAtHome, heldEggs, newestAge, newestName)
};

COMPONENT(Nursery)
