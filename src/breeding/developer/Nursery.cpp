#include <map>
#include <set>

#include "core/registry/ObjectRegistration.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogRegistration.h"
#include "gut_garden/flora/DogGutController.h"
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
    std::set<std::string> kinds;
    for (const uint64_t id : dogs->roster.OwnedDogIDs())
      kinds.insert(dogs->GetSaveableDogFromID(id)->dogGene.domRecGene);
    doubles = ownedDogs - int(kinds.size());
    dogsAtHome = dogs->GetInWorldOwnedDogsCount();
    heldEggs = Global<InventoryManager>()->playerInventory.GetNumberOfHeldEggs(true);
    const SaveableDog* newest = Newest();
    newestAge = newest && newest->brain ? newest->brain->dogAge : DogAge::NONE;
    newestName = newest ? newest->dogName : "";
    if (const Ref<Object> dog = newest ? dogs->GetDogFromID(newest->dogID) : nullptr) Measure(*dog, *newest);
    if (diet) KeepToTheDiet();
  }

 private:
  static SaveableDog* Newest() {
    const auto dogs = Global<DogRegistration>();
    return dogs->roster.OwnedDogIDs().empty() ? nullptr : dogs->GetSaveableDogFromID(dogs->roster.OwnedDogIDs()[0]);
  }

  void Measure(const Object& dog, const SaveableDog& record) {
    const DogLooks& looks = *dog.Get<DogLooks>();
    newestLength = looks.bodyLengthMod;
    newestHeight = looks.bodyHeightMod;
    newestGreenness = looks.geneColors.coat.g - looks.geneColors.coat.r;
    newestPinkness = looks.geneColors.coat.b - looks.geneColors.coat.g;
    std::map<std::string, int> species;
    if (record.gut)
      for (const SaveableGutFlora& flora : record.gut->gutFlora) ++species[flora.path];
    newestFlora.clear();
    newestCensus.clear();
    for (const auto& [path, count] : species) {
      newestFlora += (newestFlora.empty() ? "" : " ") + path;
      newestCensus += std::to_string(count) + " " + path + " ";
    }
  }

  static void ThrowAway(TagsEnum kind) {
    for (const Ref<Object>& left : ObjectRegistration::registryRef->GetAllObjectsForTag(kind))
      DogRegistration::SafeDestroy(left);
  }

  /// Poop and dirt get eaten too, and their flora paint a dog yellow and brown.
  void KeepToTheDiet() {
    ThrowAway(TagsEnum::POOP);
    ThrowAway(TagsEnum::DIRT_CLUMP);
    if (meal) return;
    const auto home = Global<DogHome>();
    meal = home->TrySpawnItem(diet, DogHome::GetRoomCenter(home->GetTargetRoom()), {}, true);
  }

  /// The newest dog goes to the storage, and what is left of its food is thrown away.
  void MakeRoom() {
    Global<DogRegistration>()->StoreDog(Newest()->dogID);
    ThrowAway(TagsEnum::FOOD);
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

  void EmptyNewestGut() { Global<DogRegistration>()->GetDogFromID(Newest()->dogID)->Get<DogGutController>()->Load({}); }

  CALLS(PlaceIncubator, GiveEgg, MakeNewestReady, EmptyNewestGut, MakeRoom)

  int ownedDogs = 0, dogsAtHome = 0, heldEggs = 0;
  int doubles = 0;  // dogs with the very traits of another one
  DogAge newestAge = DogAge::NONE;
  std::string newestName;
  std::string newestFlora, newestCensus;  // the species in its record, and how many there are of each
  float newestLength = 0, newestHeight = 0, newestGreenness = 0, newestPinkness = 0;
  const InventoryItem* diet = nullptr;  // there is always one of it, and nothing else to eat
  FIELDS(ownedDogs, dogsAtHome, heldEggs, doubles, newestAge, newestName, newestFlora, newestCensus, newestLength,
         newestHeight, newestGreenness, newestPinkness, diet)

  Ref<Object> meal;
};

COMPONENT(Nursery)
