#include "core/objects/ObjectUtil.h"
#include "core/space/NavmeshHelper.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "home/OneRoom.h"

/// What a dog can get at.
struct Reach : OneRoom {
  const Ref<Object> dog = AddDog({.pos = floor + Vector3{-9, 0, 0}, .useBaseGeneWithoutMutation = true});

  bool CanReach(Ref<Object> thing) {
    Global<NavmeshHelper>()->RebuildImmediate();
    return !dog->Get<NodeAssociationController>()->GetPathToTarget(thing, false).empty();
  }
  Ref<Object> Drop(const std::string& item, Ref<Object> onto) {
    const Ref<Object> dropped = Spawn(item, ObjectUtil::GetObjCenter(onto) + Vector3{0.2f, 3, 0.2f});
    Wait(2);
    return dropped;
  }
  /// Of a hungry dog that is told to eat it.
  bool Eats(Ref<Object> food) {
    dog->Get<DoggyBrain>()->SetNeed(Need::Hunger, 0.5f);
    dog->Get<DogAI>()->SetEnabled(true);
    dog->Get<DogAI>()->LockDistractions();
    const Ref<DogBehaviorBase> eating = dog->FindBelow("EatFood_Standard")->Get<DogBehaviorBase>();
    return dog->Get<DogAI>()->TryRunBehavior(eating, food, true, true) &&
           WaitUntil(40, [&] { return dog->Get<DoggyBrain>()->GetCurrentHunger() > 0.51f; });
  }
};

TEST_F(Reach, WhatDogsUseIsWithinItWhereverItStands) {
  for (const char* thing : {"Misc/FoodDispenser", "Misc/Radio", "Toys/PawBopper", "Toys/DogStack"})
    for (const Cell cell : {Cell{12, 0}, {13, 8}, {25, 16}})
      for (const int rotation : {0, 90, 180, 270}) {
        const RoomBase::Info placed = Place(thing, cell, rotation);
        EXPECT_TRUE(CanReach(placed->objectRef)) << thing << " at " << cell.x << " " << cell.y << ", " << rotation;
        ObjectPlacementManager::RemoveObjectManually(placed, room);
        Wait(0.02f);
      }
}

TEST_F(Reach, ABiteGetsFoodOutOfEveryFeeder) {
  const auto Food = [] { return ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::FOOD); };
  for (const char* feeder : {"Misc/FoodDispenser", "Misc/AutoFeeder"})
    for (const int rotation : {0, 90, 180, 270}) {
      const RoomBase::Info placed = Place(feeder, {13, 6}, rotation);
      const Ref<Object> eater = AddBaseDog(floor + Vector3{-8, 0, -4});
      eater->Get<DoggyBrain>()->SetNeed(Need::Hunger, 0.3f);
      eater->Get<DogAI>()->LockDistractions();
      const Ref<DogBehaviorBase> bite = eater->FindBelow("DispenseFood")->Get<DogBehaviorBase>();
      EXPECT_TRUE(eater->Get<DogAI>()->TryRunBehavior(bite, placed->objectRef, true, true));
      EXPECT_TRUE(WaitUntil(40, [&] { return !Food().empty(); })) << feeder << " turned " << rotation;
      ObjectPlacementManager::RemoveObjectManually(placed, room);
      for (const Ref<Object>& food : Food()) DogRegistration::SafeDestroy(food);
      DogRegistration::SafeDestroy(eater);
      Wait(0.1f);
    }
}

TEST_F(Reach, IsInSightOnTheOpenFloorAndNotBehindAFence) {
  Place("Walls/NosyFence", {12, 12}, 90);
  for (const Cell cell : {Cell{2, 2}, {9, 4}, {20, 5}, {14, 14}}) {
    const Ref<Object> bone = Spawn("Items/Toys/Bone", room.GetWorldPositionForGridSquare(cell) + Vector3{0, 0.5f, 0});
    Wait(1);
    EXPECT_EQ(dog->Get<DogAI>()->CanRaycastToObject(*bone), cell.y != 14) << cell.x;
    bone->Remove();
  }
}

TEST_F(Reach, EndsAtAWall) {
  const int length = GetGridSizeForFootprintBounds(Entry("Walls/NosyFence").footprint, 90, 1).y;
  std::vector<RoomBase::Info> fence;
  for (const int z : {0, length, 2 * length, 20 - length}) fence.push_back(Place("Walls/NosyFence", {12, z}, 90));
  const Ref<Object> bed = Place("Misc/GardenPlot", {14, 2})->objectRef;
  const std::vector<Ref<Object>> things{Place("Toys/PawBopper", {14, 8})->objectRef, Drop("Items/Food/Kibble", bed),
                                        Spawn("Items/Food/Kibble", room.GetWorldPositionForGridSquare({14, 12}))};
  for (const Ref<Object>& thing : things) EXPECT_FALSE(CanReach(thing)) << thing->name;
  ObjectPlacementManager::RemoveObjectManually(fence.back(), room);
  ObjectPlacementManager::RemoveObjectManually(fence[2], room);
  Wait(0.02f);
  for (const Ref<Object>& thing : things) EXPECT_TRUE(CanReach(thing)) << thing->name;
}

TEST_F(Reach, IncludesWhatGrowsInABedAndLiesOnAStoolButNotOnAHighShelf) {
  GardenPlot& plot = *Place("Misc/GardenPlot", {20, 8})->objectRef->Get<GardenPlot>();
  plot.PlantNewGrowable(Global<InventoryManager>()->GetAllGrowables()[0], nullptr);
  ASSERT_TRUE(WaitUntil(90, [&] { return bool(plot.GetHangingCrop()); }));
  Wait(2);
  EXPECT_TRUE(Eats(plot.GetHangingCrop()));
  EXPECT_TRUE(Eats(Drop("Items/Food/Kibble", plot.object)));
  EXPECT_TRUE(Eats(Drop("Items/Food/Kibble", Place("Decoration/Stool", {12, 14})->objectRef)));
  EXPECT_FALSE(CanReach(Drop("Items/Food/Kibble", Place("Walls/ShelfWall", {12, 2})->objectRef)));
}

TEST_F(Reach, BeginsOnWhateverADogStands) {
  const Ref<Object> pool = Place("Decoration/PaddlingPool", {12, 8})->objectRef;
  const Ref<Object> bather = AddDog({.pos = ObjectUtil::GetObjCenter(pool), .useBaseGeneWithoutMutation = true});
  EXPECT_FALSE(Global<NavmeshHelper>()->GetPath(bather, dog->Position()).empty());
}

TEST_F(Reach, EndsWhereNoMouthGetsUpTo) {
  const Ref<Object> lamp = Place("Decoration/Lamp", {12, 8})->objectRef;
  const Ref<Object> food = Spawn("Items/Food/Kibble", ObjectUtil::GetObjCenter(lamp) + Vector3{0, 5, 0});
  Wait(3);
  ASSERT_GT(food->Position().y, floor.y + 4);
  const Ref<DogBehaviorBase> eating = dog->FindBelow("EatFood_Standard")->Get<DogBehaviorBase>();
  EXPECT_FALSE(dog->Get<DogAI>()->TryRunBehavior(eating, food, true, true));
}
