#include <gmock/gmock.h>

#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/actions/digging/DenSites.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/floating/LevitateBehavior.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/mind/fixations/FixationBase.h"
#include "engine/navigation/Navigation.h"
#include "home/BuiltHome.h"
#include "home/DogHider.h"
#include "home/dens/DenExpansion.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/dens/DogDenManager.h"
#include "home/dens/Hole.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"
#include "player/ring/IndicatorAction.h"

using testing::ElementsAre;

struct Burrows : testing::Test, BuiltHome {
  RoomBase& room = Room(AddRoom("Parlor", 0, 0));
  const Vector3 floor = FloorOf(0);

  Burrows() { Log::Clear(); }

  template <class T>
  Ref<T> Load(const std::string& name, Cell cell, std::vector<int> numbers) {
    const std::string path = "RoomCustomization/Misc/" + name;
    SaveablePlacedObject record;
    record.UID = ObjectPlacementManager::GetNewPlaceableID(false, false);
    record.resourceString = path;
    record.intList = std::move(numbers);
    const auto& entry = *Global<InventoryManager>()->GetCustomizationObjectForPath(path);
    return ObjectPlacementManager::PlaceObjectManually(room, entry, cell, 0, true, 1, &record)->objectRef->Get<T>();
  }
  Ref<DogDen> Den(std::vector<int> numbers, int x = 11) { return Load<DogDen>("Den", {x, 12}, std::move(numbers)); }
  Ref<Hole> NewHole() { return Load<Hole>("Hole", {4, 4}, {1}); }
  void Remove(Ref<Component> placed) {
    ObjectPlacementManager::RemoveObjectManually(room.GetPlacedObjectInfoForObject(placed->object, false), room);
  }
  Ref<Object> Dog(float x = 0) { return AddBaseDog(floor + Vector3{x, 0, -5}); }

  static std::vector<int> Saved(Ref<DogDen> den) {
    SaveablePlacedObject record;
    den->Save(record);
    return record.intList;
  }
  static Ref<DogDenInterior> InteriorOf(Ref<DogDen> den) {
    return DenInteriorManager::GetInteriorForDen(den->object)->Get<DogDenInterior>();
  }
  static std::vector<Ref<Object>> All(TagsEnum tag) {
    return ObjectRegistration::registryRef->GetAllObjectsForTag(tag);
  }
  static bool IsInside(Ref<Object> obj) { return DenInteriorManager::IsObjectInsideOfAnyDenInterior(obj); }

  /// Seconds until it is there, or -1.
  float Walk(Ref<Object> dog, Vector3 place) {
    const Ref<Object> target = world.Make("Target");
    target->SetPosition(place);
    LegController& hub = *dog->Get<LegController>();
    const auto isThere = std::make_shared<bool>();
    if (!hub.walkControllerRef->SetPathingTarget(target, [=] { *isThere = true; }, {.isGroundPosition = true}))
      return -1;
    hub.StartSimulatedWalk();
    const double began = world.clock.now;
    WaitUntil(40, [&] { return *isThere; });
    hub.walkControllerRef->RemoveFacingTarget();
    hub.StopSimulatedWalk();
    return *isThere ? float(world.clock.now - began) : -1;
  }
};

// --- holes

TEST_F(Burrows, AHoleKeepsWhatIsBuriedAsItWas) {
  const Ref<Object> cake = Spawn("Items/Food/Cake", floor + Vector3{0, 1, 0});
  cake->Get<Eatable>()->SetBitesLeft(1);
  const uint64_t id = cake->Get<ObjectID>()->GetUID();
  Ref<Hole> hole = NewHole();
  hole->BuryObject(cake);
  Wait(0.1f);
  EXPECT_TRUE(hole->IsFilled() && !cake);
  EXPECT_TRUE(Global<InventoryManager>()->playerInventory.GetHeldItems().empty());

  SaveablePlacedObject record;
  hole->Save(record);
  hole->MarkForTravel();
  Remove(hole);
  hole = NewHole();
  hole->Load(record);
  Wait(0.1f);
  EXPECT_TRUE(All(TagsEnum::FOOD).empty());
  hole->DigUp();
  Wait(0.1f);
  ASSERT_EQ(All(TagsEnum::FOOD).size(), 1u);
  const Ref<Object> again = All(TagsEnum::FOOD)[0];
  EXPECT_EQ(again->Get<Eatable>()->GetBitesLeft(), 1);
  EXPECT_EQ(again->Get<ObjectID>()->GetUID(), id);

  hole->BuryObject(again);
  Wait(0.1f);
  hole->FillIn();
  Wait(0.1f);
  EXPECT_FALSE(hole);
  EXPECT_EQ(All(TagsEnum::FOOD).size(), 1u) << "filling in throws it out";
}

TEST_F(Burrows, AHoleRefusesWhatHasNoRecordAndPlantsSeeds) {
  const Ref<Hole> hole = NewHole();
  const Ref<Object> ball = Spawn("Items/Toys/Ball", floor + Vector3{0, 1, 0});
  ball->Get<RegisterTaggedObject>()->canSaveLoad = false;
  hole->BuryObject(ball);
  EXPECT_TRUE(ball && hole->IsEmpty());
  hole->BuryObject(Spawn("Items/SeedPackets/DaisySeeds", floor + Vector3{2, 1, 0}));
  EXPECT_FALSE(hole);
  EXPECT_EQ(room.placedPlants.size(), 1u);
}

TEST_F(Burrows, WhatGrowsFromASeedStandsWhereItsHoleWas) {
  const Cell floor = ObjectPlacementManager::GetGridProperties(room).count, corner{floor.x - 2, floor.y - 2};
  for (const char* seed : {"OakSeeds", "DaisySeeds"})
    for (const Cell cell : {Cell{0, 0}, {10, 10}, corner}) {
      const Ref<Hole> hole = Load<Hole>("Hole", cell, {1});
      const Vector3 place = hole->object->Position();
      hole->PlantSeed(*Global<InventoryManager>()->GetItemForPath(std::string("Items/SeedPackets/") + seed));
      const RoomBase::Info plant = (seed[0] == 'O' ? room.placedObjects : room.placedPlants).back();
      EXPECT_LT((plant->objectRef->Position() - place).Length(), 0.3f) << seed << " " << cell.x;
      if (seed[0] == 'O') ObjectPlacementManager::RemoveObjectManually(plant, room);
    }
}

TEST_F(Burrows, FindsFollowTheCarpet) {
  const Ref<Hole> hole = NewHole();
  room.ApplyCarpet(Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/Carpet/MoonDust"));
  static constexpr int holes = 300;
  int finds = 0, ofItsSet = 0;
  for (int i = 0; i < holes; ++i) {
    hole->CreateClumps();
    Wait(0.04f);
    for (const Ref<Object>& thrown : All(TagsEnum::ALL)) {
      const Ref<ObjectID> id = thrown->Get<ObjectID>();
      if (!id || !id->item) continue;
      if (thrown->tag != Tags::DIRT_CLUMP) ++finds;
      if (id->item->setType == ItemSet::SPACE_LAB) ++ofItsSet;
      else ASSERT_EQ(id->item->setType, ItemSet::NONE) << thrown->name;
      thrown->RemoveNow();
    }
  }
  EXPECT_NEAR(finds, holes * 0.6, holes * 0.1);
  EXPECT_GT(ofItsSet, holes / 20);
}

// --- dens

TEST_F(Burrows, SitesAreWeighedByTheirWalls) {
  const DenSites sites(room, {6, 6});
  const Cell last{room.groundPlacementGrid.Size().x - 6, room.groundPlacementGrid.Size().y - 6};
  const struct {
    Cell site;
    float weight;
    int rotation;
  } cases[] = {{{0, last.y}, 10, 0}, {last, 10, 0},         {{9, last.y}, 5, 0}, {{0, 4}, 1, 270},
               {{last.x, 4}, 1, 90}, {{11, 1}, 0.01f, 180}, {{11, 5}, 0.01f, 0}};
  for (const auto& [site, weight, rotation] : cases) {
    EXPECT_EQ(sites.GetWeight(site), weight) << site.x << " " << site.y;
    EXPECT_EQ(sites.GetRotationValueForPosition(site), rotation) << site.x << " " << site.y;
  }
  room.GetWallForDirection(LEFT)->SetWallState(ConnectorLabel::CENTER, false);
  EXPECT_EQ(sites.GetWeight({0, 4}), 0);
  EXPECT_EQ(sites.GetWeight({0, last.y}), 10);
  room.ReserveTileForPlacement({2, last.y}, 7);
  EXPECT_EQ(sites.GetWeight({0, last.y}), 0);
}

TEST_F(Burrows, AScratchMayStartTheNextOne) {
  const Ref<Object> dog = Dog();
  Wait(1);
  DogDenController& digger = *dog->Get<DogDenController>();
  int ended = 0;
  digger.RequestScratchAtGround([&] { digger.RequestScratchAtGround([&] { ++ended; }); });
  Wait(11);
  const Object& foot = *dog->Get<LegController>()->GetAllLegStructures()[0].foot;
  EXPECT_TRUE(digger.IsDigging() && foot.Get<Joint>() && world.Find("DigBoardLeft_0"));
  Wait(10);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(world.Find("DigBoardLeft_0"));
}

TEST_F(Burrows, ADogThatDigsRisesWhenAGhostLiftsIt) {
  const Ref<Object> dog = Dog(), ghost = Dog(5), chest = dog->Get<LegController>()->bodyFront;
  Wait(1);
  ASSERT_TRUE(dog->Get<DogAI>()->TryRunIndicatorBehavior(IndicatorAction::DOG_DIG_HERE, nullptr, floor));
  ASSERT_TRUE(WaitUntil(20, [&] { return dog->Get<DogDenController>()->IsDigging(); }));
  ghost->Get<LevitateBehavior>()->RequestLevitate(dog, [] {});
  EXPECT_TRUE(WaitUntil(4, [&] { return chest->Position().y > floor.y + 3; }));
}

TEST_F(Burrows, ADogThatDigsStopsWhenItIsMovedOutOfTheWay) {
  const Ref<Object> dog = Dog();
  const Ref<DogDenController> digger = dog->Get<DogDenController>();
  Wait(1);
  ASSERT_TRUE(dog->Get<DogAI>()->TryRunIndicatorBehavior(IndicatorAction::DOG_DIG_HERE, nullptr, floor));
  ASSERT_TRUE(WaitUntil(20, [&] { return digger->IsDigging(); }));
  DenInteriorManager::Teleport(*dog, {3, 0, 0});
  EXPECT_FALSE(digger->IsDigging());
  Wait(0.1f);
  EXPECT_LT(dog->Get<LegController>()->bodyFront->Get<Body>()->Velocity().Length(), 10);
}

TEST_F(Burrows, APatchTakesJustTheDirtThatItNeedsAndIsFinishedEvenWithoutItsDog) {
  const Ref<DogDen> den = Den({1, 19, -1});
  EXPECT_FALSE(den->CanFinalize());
  for (const float x : {-1.f, 1.f}) Spawn("Items/Special/DirtClump", den->object->Position() + Vector3{x, 1, 0});
  Wait(0.5f);
  EXPECT_THAT(Saved(den), ElementsAre(1, 20, -1));
  ASSERT_EQ(All(TagsEnum::DIRT_CLUMP).size(), 1u);

  const Ref<Object> dog = Dog(), onlooker = AddBaseDog(den->object->Position());
  den->FinalizeDenConstruction(dog, {});
  EXPECT_TRUE(DogHider::IsDogHidden(dog) && !den->CanFinalize());
  Global<DogRegistration>()->StoreDog(dog->Get<DogAI>()->GetDogID());
  Wait(11);
  EXPECT_TRUE(den->IsCompleted() && den->IsEmpty());
  for (const Ref<Object>& pushed : {onlooker, All(TagsEnum::DIRT_CLUMP).at(0)}) {
    EXPECT_EQ(RoomOf(pushed), 0u);
    EXPECT_FALSE(pushed->Get<BoundingBoxComponent>()->CheckBoxContained(den->object->Get<BoundingBoxComponent>()));
  }
}

TEST_F(Burrows, ADenThatGoesWhileItIsFinishedGivesItsDogBack) {
  const Ref<DogDen> den = Den({1, 20});
  const Ref<Object> dog = Dog();
  const Vector3 aside = dog->Position() - den->object->Position(), elsewhere{0, 80, 0};
  den->FinalizeDenConstruction(dog, {});
  Wait(3);
  construction->LiftRoom(room.object, elsewhere);
  construction->PlaceLiftedRoom(elsewhere);
  const Vector3 there = den->object->Position() + aside;
  Remove(den);
  EXPECT_LT((dog->Position() - there).Length(), 0.01f) << "its room has moved meanwhile";
  Wait(1);
  EXPECT_EQ(RoomOf(dog), 0u);
  EXPECT_TRUE(DogDenManager::GetAllDens().empty());
}

TEST_F(Burrows, WhoFinishesADenStaysInItsRoomAndGoesWithIt) {
  const uint64_t other = AddRoom("Parlor", 6, 0);  // which is nearer to where the dog is hidden
  const Ref<DogDen> den = Den({1, 20});
  const Ref<Object> dog = AddBaseDog(FloorOf(other));
  for (const Ref<Object>& part : dog->Children())  // it has walked here, which leaves its root behind
    part->SetPosition(part->Position() + floor - FloorOf(other));
  Wait(0.1f);
  ASSERT_EQ(home->GetRoomUIDForDog(dog), 0u);
  den->FinalizeDenConstruction(dog, {});
  Wait(3);
  EXPECT_EQ(home->GetRoomUIDForDog(dog), 0u) << "so a saved game puts it there again";
  construction->ConfirmDestroyRoom(room.object);
  Wait(0.1f);
  EXPECT_FALSE(dog) << "it is in the storage";
}

TEST_F(Burrows, ADenIsFinishedThoughSomethingStandsBeforeItsMouth) {
  const Ref<DogDen> den = Den({1, 20});
  EXPECT_FLOAT_EQ(den->object->WorldPose().Inward(den->GetMouth()).z, -DogDen::mouthReach);
  const Cell mouth = ObjectPlacementManager::GetGridSquareForPositionAndRoom(den->GetMouth(), room);
  Load<PlaceableObject>("GardenPlot", {mouth.x - 2, mouth.y - 2}, {});
  DogAI& mind = *Dog()->Get<DogAI>();
  Wait(1);
  ASSERT_TRUE(Global<NavmeshHelper>()->GetPath(mind.object, den->GetMouth()).empty());
  mind.SetEnabled(true);
  EXPECT_TRUE(mind.TryRunBehavior(mind.GetFirstBehaviorOfGroup(FixationType::FINALIZE_DEN), den->object, true, false,
                                  den->object->Position() + Vector3{0, 0.2f, 0}));

  const auto Bark = [&] { return mind.TryAddNewDistraction(std::make_shared<DistractionBark>(mind, 1), false); };
  while (!DogHider::IsDogHidden(mind.object) && mind.GetCurrentBehavior()) Wait(0.5f);
  EXPECT_FALSE(Bark()) << "nothing keeps it from its pay";
  mind.Brain().SetNeed(Need::Stress, 0.6f);
  Wait(11);
  EXPECT_TRUE(den->IsCompleted() && Bark());
  EXPECT_GT(mind.Brain().GetCurrentStress(), 0.7f);
}

TEST_F(Burrows, ADogThatIsCutOffFromItsSiteSoonDoesSomethingElse) {
  const Ref<DogDen> den = Den({1, 20});
  for (int x = 0; x < 28; x += 4) Load<PlaceableObject>("GardenPlot", {x, 5}, {});
  DogAI& mind = *Dog()->Get<DogAI>();
  Wait(1);
  ASSERT_TRUE(Global<NavmeshHelper>()->GetPath(mind.object, den->object->Position()).empty());
  mind.LockDistractions();
  mind.SetEnabled(true);
  const auto IsBuilding = [&] {
    return mind.GetCurrentFixation() && mind.GetCurrentFixation()->GetType() == FixationType::BUILD_DEN;
  };
  ASSERT_TRUE(WaitUntil(3, IsBuilding));
  EXPECT_TRUE(WaitUntil(12, [&] { return mind.GetCurrentBehavior() && !IsBuilding(); }));
}

TEST_F(Burrows, RecordsComeBackAndPlacesAreUsedAgain) {
  const Ref<DogDen> first = Den({2, 20, 2, 1, 5}, 0), second = Den({2}, 7);
  EXPECT_EQ(InteriorOf(first)->object->Position(), (Vector3{300, 300, 1300}));
  EXPECT_THAT(Saved(first), ElementsAre(2, 20, 2, 1, 5));
  EXPECT_TRUE(first->object->Find("Model/StumpDen")->IsActive());
  EXPECT_THAT(Saved(second), ElementsAre(2, 0, 0, 0, 0));
  Remove(second);
  const Ref<DogDen> third = Den({2, 20, 2, 99, 99}, 14);
  EXPECT_EQ(InteriorOf(third)->object->Position(), (Vector3{0, 0, 1000})) << "the place that it names is taken";
  EXPECT_THAT(Saved(third), ElementsAre(2, 20, 0, 3, 0));
  EXPECT_FALSE(third->IsExpandable());

  Den({7}, 0);
  NewHole()->SetStage(HoleStage::INVISIBLE);
  for (const char* stage : {"7", "INVISIBLE"})
    EXPECT_TRUE(Log::Has("No object listed for den stage: " + std::string(stage)));
}

TEST_F(Burrows, LoadingAStageRebuildsTheGroundOnce) {
  const Ref<DogDen> den = Den({2, 20});
  Wait(6);
  const int before = world.Get<Navigation>().BuildCount();
  InteriorOf(den)->expansions->SetExpansionStage(3);
  Wait(11);
  EXPECT_EQ(world.Get<Navigation>().BuildCount() - before, 1);
}

TEST_F(Burrows, HoldsAsManyAsItHasRoomForAndLetsAllOut) {
  const Ref<DogDen> den = Den({2, 20});
  const Ref<Object> dogs[] = {Dog(-6), Dog(0), Dog(6)};
  for (const Ref<Object>& dog : dogs) {
    dog->Get<DogDenController>()->EnterDen(den->object);
    Wait(1);
  }
  EXPECT_TRUE(IsInside(dogs[1]) && !IsInside(dogs[2]));
  EXPECT_EQ(RoomOf(dogs[0]), 0u) << "it belongs to the den's room";
  InteriorOf(den)->ExpandDen();
  dogs[2]->Get<DogDenController>()->EnterDen(den->object);
  Wait(3);
  EXPECT_EQ(den->GetNumberOfCurrentOccupants(), 3);
  const std::vector<Ref<Object>> dirt = All(TagsEnum::DIRT_CLUMP);
  EXPECT_THAT(dirt.size(), testing::AllOf(testing::Ge(10u), testing::Le(14u)));
  EXPECT_THAT(dirt, testing::Each(testing::Truly(IsInside)));

  den->ExpelObject(*dirt[0]);
  den->ExpelDog(*dogs[0]);
  Wait(3);
  EXPECT_FALSE(IsInside(dirt[0]) || IsInside(dogs[0]));
  Remove(den);
  Wait(4);
  EXPECT_TRUE(DenInteriorManager::interiors.empty());
  for (const Ref<Object>& dog : dogs) EXPECT_TRUE(dog && RoomOf(dog) == 0u && !dog->Get<DogDenController>()->IsInDen());
  for (const Ref<Object>& clump : dirt) EXPECT_TRUE(clump && RoomOf(clump) == 0u);
}

TEST_F(Burrows, ADenThatIsTakenAwayLeavesItsDogWhereItStood) {
  const Ref<DogDen> den = Den({2, 20});
  const Ref<Object> dog = Dog();
  const Vector3 place = den->object->Position();
  dog->Get<DogDenController>()->EnterDen(den->object);
  Wait(1);
  Remove(den);
  Wait(0.5f);
  const Vector3 way = dog->Get<LegController>()->bodyFront->Position() - place;
  EXPECT_LT((Vector3{way.x, 0, way.z}.Length()), 1);
}

TEST_F(Burrows, ADogThatHasJustComeInFindsOutAgain) {
  const Ref<DogDen> den = Den({2, 20});
  const Ref<Object> dog = Dog();
  dog->Get<DogDenController>()->EnterDen(den->object);
  Wait(1);
  EXPECT_GT(Walk(dog, floor + Vector3{8, 0.2f, -6}), 0);
  EXPECT_FALSE(IsInside(dog));
}

TEST_F(Burrows, NothingThatStandsBeforeADenLocksDogsInOrOut) {
  const Ref<DogDen> den = Den({2, 20});
  const Cell mouth = ObjectPlacementManager::GetGridSquareForPositionAndRoom(den->GetMouth(), room);
  const Vector3 inside = InteriorOf(den)->mainRoomTargetTransform->Position(), outside = floor + Vector3{-12, 0.2f, -6};
  const Ref<Object> dog = Dog();
  for (const char* thing : {"Decoration/Armchair", "Misc/Stable"})
    for (const float scale : {1.f, 2.f}) {
      const auto& entry =
          *Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/" + std::string(thing));
      const Cell size = GetGridSizeForFootprintBounds(entry.footprint, 0, scale);
      const Cell cell{mouth.x - size.x / 2, mouth.y + 2 - size.y};
      const auto placed = ObjectPlacementManager::PlaceObjectManually(room, entry, cell, 0, true, scale);
      Wait(6);
      const std::string what = thing + (" x " + std::to_string(scale));
      EXPECT_GT(Walk(dog, inside), 0) << what;
      EXPECT_TRUE(IsInside(dog)) << what;
      EXPECT_GT(Walk(dog, outside), 0) << what;
      EXPECT_FALSE(IsInside(dog)) << what;
      ObjectPlacementManager::RemoveObjectManually(placed, room);
    }
}

TEST_F(Burrows, ALargeDenThatFacesAWallLetsAllOutIntoItsRoom) {
  const Ref<DogDen> den = Den({2, 20});
  const RoomBase::Info info = room.GetPlacedObjectInfoForObject(den->object, false);
  ObjectPlacementManager::LiftObject(info, room);
  ObjectPlacementManager::PutDownObject(info, room, {0, 4}, 90, 2);
  const Ref<Object> dog = Dog();
  EXPECT_GT(Walk(dog, InteriorOf(den)->mainRoomTargetTransform->Position()), 0);
  EXPECT_TRUE(IsInside(dog));
  const Ref<Object> ball = Spawn("Items/Toys/Ball", InteriorOf(den)->object->Position() + Vector3{0, 2, 3});
  den->ExpelObject(*ball);
  den->ExpelDog(*dog);
  Wait(1);
  EXPECT_EQ(RoomOf(ball), 0u);
  EXPECT_EQ(RoomOf(dog), 0u);
}

TEST_F(Burrows, DogsWalkThroughTheFarthestInteriorAsThroughTheNearest) {
  std::vector<float> times;
  for (const int place : {0, 59}) {
    const Ref<DogDen> den = Den({2, 20, place, 3});
    const Ref<Object> dog = Dog();
    ASSERT_GT(Walk(dog, InteriorOf(den)->GetExpansionTypeTarget(ExpansionType::BEDROOM)), 0) << place;
    EXPECT_TRUE(IsInside(dog));
    times.push_back(Walk(dog, InteriorOf(den)->GetExpansionTypeTarget(ExpansionType::NEST)));
    EXPECT_GT(Walk(dog, floor + Vector3{8, 0.2f, -6}), 0) << place;
    EXPECT_TRUE(den->IsEmpty() && !IsInside(dog));
    DogRegistration::SafeDestroy(dog);
    Remove(den);
    Wait(0.1f);
  }
  std::printf("across the den: %.1f s near, %.1f s far\n", times[0], times[1]);
  EXPECT_GT(times[0], 0);
  EXPECT_NEAR(times[1], times[0], times[0] * 0.3f);
}

TEST_F(Burrows, ADenIsEnteredWhereverItIsPutAndGoesWithItsRoom) {
  const Ref<DogDen> den = Den({2, 20});
  const Ref<Object> dog = Dog();
  const RoomBase::Info info = room.GetPlacedObjectInfoForObject(den->object, false);
  dog->Get<DogDenController>()->EnterDen(den->object);
  ObjectPlacementManager::LiftObject(info, room);
  Wait(1);
  EXPECT_FALSE(IsInside(dog));
  ObjectPlacementManager::PutDownObject(info, room, {0, 5}, 270, 1);
  dog->Get<DogAI>()->SetEnabled(true);  // it wants to dig the den larger
  EXPECT_TRUE(WaitUntil(240, [&] { return !den->IsEmpty(); }));

  NewHole()->BuryObject(Spawn("Items/Toys/Ball", floor + Vector3{0, 1, 0}));
  room.DestroyInternal();
  Wait(0.1f);
  EXPECT_FALSE(den || dog);
  EXPECT_TRUE(All(TagsEnum::TOY).empty() && DenInteriorManager::interiors.empty());
  EXPECT_EQ(Global<DogRegistration>()->GetAllOwnedDogs().size(), 1u);
}

TEST(Dens, DoNotOutlastTheirWorld) {
  struct Home : Burrows {
    void TestBody() override {}
  };
  Home().Den({2, 20});
  EXPECT_TRUE(DogDenManager::GetAllDens().empty() && DenInteriorManager::interiors.empty());
}
