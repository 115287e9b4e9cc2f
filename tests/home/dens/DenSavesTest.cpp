#include <gmock/gmock.h>

#include "home/BuiltHome.h"
#include "home/dens/DenInteriorManager.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

using Placer = ObjectPlacementManager;

/// Dens with a toy in each, and what a saved game keeps of them.
struct DenSaves : testing::Test {
  struct Home : BuiltHome {
    RoomBase& room = Room(AddRoom("Parlor", 0, 0));

    /// With all its chambers, and the toy in the one at the left.
    RoomBase::Info Den(int x, const std::string& toy) {
      SaveablePlacedObject record{.UID = Placer::GetNewPlaceableID(false, false), .resourceString = path};
      record.intList = {2, 20, -1, 3};
      const auto& entry = *Global<InventoryManager>()->GetCustomizationObjectForPath(path);
      const RoomBase::Info den = Placer::PlaceObjectManually(room, entry, {x, 14}, 0, true, 1, &record);
      Spawn("Items/Toys/" + toy, DenInteriorManager::GetInteriorForDen(den->objectRef)->Position() + chamber);
      return den;
    }
    void Move(const RoomBase::Info& den, Cell cell, int rotation) {
      Placer::LiftObject(den, room);
      Placer::PutDownObject(den, room, cell, rotation, 1);
    }
  };
  static constexpr const char* path = "RoomCustomization/Misc/Den";
  static constexpr Vector3 chamber{-12, 1.5f, 0};

  SaveableDogHome home;
  SaveableTaggedObjects things;

  void Save(BuiltHome& from) {
    home = from.home->GetSavedDogHome();
    things = ObjectRegistration::registryRef->GetSavedTaggedObjects();
  }
  /// Toys by the dens in which they lie a second after a load, from which the game is saved again.
  std::map<std::string, uint64_t> Load() {
    BuiltHome loaded;
    DenInteriorManager::FindFormerPlaces(home, things);
    loaded.home->LoadDogHome(&home);
    ObjectRegistration::registryRef->LoadTaggedObjects(&things);
    loaded.Wait(0.1f);
    DenInteriorManager::BringInStrayObjects();
    loaded.Wait(1);
    std::map<std::string, uint64_t> found;
    for (const Ref<Object>& toy : ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::TOY))
      if (const auto den = DenInteriorManager::GetUIDForDenObjectIsInsideOf(toy)) found[toy->name] = *den;
    Save(loaded);
    return found;
  }
};

TEST_F(DenSaves, ThingsLieInTheirDenAgainWhateverBecameOfIt) {
  std::map<std::string, uint64_t> placed;
  {
    Home built;
    const RoomBase::Info gone = built.Den(0, "Bone"), moved = built.Den(7, "Ball"), turned = built.Den(14, "Duck");
    Placer::RemoveObjectManually(gone, built.room);
    built.Move(moved, {0, 14}, 0);
    built.Move(turned, {20, 6}, 90);
    built.Wait(1);
    placed = {{"Ball", *moved->objectID}, {"Duck", *turned->objectID}};
    Save(built);
  }
  for (const int load : {1, 2}) EXPECT_EQ(Load(), placed) << "load " << load;
}

TEST_F(DenSaves, OlderGamesNumberedDensInARowAndTurnedThemWithoutTheirThings) {
  std::map<std::string, uint64_t> placed;
  {
    Home built;
    const RoomBase::Info gone = built.Den(0, "Bone"), second = built.Den(7, "Ball"), third = built.Den(14, "Duck");
    Placer::RemoveObjectManually(gone, built.room);
    built.Wait(1);
    placed = {{"Ball", *second->objectID}, {"Duck", *third->objectID}};
    Save(built);
  }
  auto& dens = home.rooms[0].placedObjects;
  for (const int number : {0, 1}) {
    dens[size_t(number)].intList[2] = number;
    dens[size_t(number)].rotationValue = number ? 90 : 270;
  }
  EXPECT_EQ(Load(), placed);
}
