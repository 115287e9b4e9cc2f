#include <gmock/gmock.h>

#include "core/space/NavmeshHelper.h"
#include "dog/actions/digging/DogDenController.h"
#include "home/DogHider.h"
#include "home/OneRoom.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/dens/DogDenManager.h"
#include "home/developer/RoomEffects.h"
#include "progression/goals/GoalsController.h"

TEST_F(OneRoom, TakesAllThatIsInItAlong) {
  const Ref<Object> chair = Place("Decoration/Armchair", {2, 2})->objectRef;
  const Ref<Object> ball = Spawn("Items/Toys/Ball", floor + Vector3{5, 1, 0});
  const Ref<Object> dog = AddBaseDog(floor);
  Wait(2);
  const Vector3 by{-42, 21, 0}, chairWas = chair->Position(), ballWas = ball->Position();
  construction->LiftRoom(room.object, {0, 500, 0});
  Wait(1);
  construction->PlaceLiftedRoom(PlaceOf("Parlor", 0, 0) + by);
  Wait(1);
  EXPECT_LT((chair->Position() - chairWas - by).Length(), 0.01f);
  EXPECT_LT((ball->Position() - ballWas - by).Length(), 0.5f);
  EXPECT_EQ(RoomOf(dog), 0u);

  construction->DestroyRoom(room.object);
  Wait(0.1f);
  EXPECT_FALSE(chair || ball || dog);
  EXPECT_EQ(Global<DogRegistration>()->GetAllOwnedDogs().size(), 1u) << "it waits in the storage";
}

TEST_F(OneRoom, SendsNoGhostIntoTheStorage) {
  AddDog({.pos = floor, .isGhost = true});
  EXPECT_FALSE(room.DestroyInternal());
}

TEST_F(OneRoom, TheWayIntoADenGoesWhereTheDenGoes) {
  const RoomBase::Info placed = Place("Misc/Den", {2, 8});
  const Ref<Object> den = placed->objectRef;
  DogDenManager::RegisterDen(*placed->objectID);
  den->Get<DogDen>()->SetStage(DenStage::STAGE_1);
  const Vector3 inside =
      DenInteriorManager::GetInteriorForDen(den)->Get<DogDenInterior>()->entranceTransform->Position();
  const Ref<Object> dog = AddBaseDog(floor + Vector3{8, 0, 0});
  const auto FindsTheWay = [&] {
    Wait(2);
    return !Global<NavmeshHelper>()->GetPath(dog, inside).empty();
  };
  MoveRoom(0, PlaceOf("Parlor", -6, 3));
  EXPECT_TRUE(FindsTheWay());

  dog->Get<DogDenController>()->EnterDen(den);
  ObjectPlacementManager::LiftObject(placed, room);
  EXPECT_FALSE(FindsTheWay());
  EXPECT_EQ(construction->GetRoomUIDForPosition(dog->Get<LegController>()->bodyFront->Position()), 0u) << "thrown out";
  ObjectPlacementManager::PutDownObject(placed, room, {20, 8}, 90, 1);
  EXPECT_TRUE(FindsTheWay());

  AddRoom("Snug", 5, 0);
  dog->Get<DogDenController>()->EnterDen(den);
  ASSERT_TRUE(dog->Get<DogDenController>()->IsInDen());
  construction->ConfirmDestroyRoom(room.object);
  Wait(0.1f);
  EXPECT_FALSE(dog) << "it is not left in the air";
  EXPECT_EQ(Global<DogRegistration>()->GetAllOwnedDogs().size(), 1u);
}

TEST_F(OneRoom, ADogWalksRoundAFence) {
  std::vector<Ref<Object>> fence;
  const Cell step{0, GetGridSizeForFootprintBounds(Entry("Walls/NosyFence").footprint, 90, 1).y};
  for (int i = 0; i < 3; ++i) fence.push_back(Place("Walls/NosyFence", {8, i * step.y}, 90)->objectRef);
  const Ref<Object> dog = AddBaseDog(floor + Vector3{-11, 0, -5});
  const float end = fence.back()->Position().z + float(step.y) / 2;
  float farthest = -INFINITY;
  while (Send(dog, 0, 0.1f) < 0) {
    ASSERT_LT(world.clock.now, 60);
    farthest = std::max(farthest, dog->Get<LegController>()->bodyFront->Position().z);
  }
  EXPECT_GT(farthest, end);
}

TEST_F(OneRoom, IsCleanedOneThingAFrame) {
  const Ref<Object> dog = AddBaseDog(floor);
  const Ref<Object> outside = Spawn("Items/Toys/Ball", floor + Vector3{50, 0, 0});
  std::vector<Ref<Object>> clutter;
  for (const char* item : {"Items/Toys/Ball", "Items/Special/Poop", "Items/Eggs/Egg", "Items/Eggs/DudEgg"})
    clutter.push_back(Spawn(item, floor + Vector3{4 + 2.f * float(clutter.size()), 1, 0}));
  const auto Left = [&] { return std::ranges::count_if(clutter, [](const Ref<Object>& one) { return bool(one); }); };
  room.MassClean();
  room.MassClean();
  EXPECT_GE(Left(), 3);
  Wait(0.2f);
  EXPECT_EQ(Left(), 0);
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::CLEAN_POOP), 1);
  EXPECT_TRUE(dog && outside);
}

TEST_F(OneRoom, WarmsUnderDogsAndCoolsAgain) {
  // So thin that one of its spans has no middle.
  const Ref<Object> sitter = world.Make("Sitter");
  sitter->SetPosition(floor + Vector3{0, 1, 0.5f});
  sitter->Add<BoxCollider>()->SetShape({{}, {1, 0.5f, 0.1f}});
  sitter->Add<BoundingBoxComponent>()->markDogPosition = true;
  const Cell middle = ObjectPlacementManager::GetGridSquareForPositionAndRoom(sitter->Position(), room);
  Wait(2);
  EXPECT_NEAR(room.GetDogScoreForGridSquare(middle), 0.6f, 0.02f);
  EXPECT_GT(room.GetDogTrafficScore(), 0);
  std::vector<float> weights;
  EXPECT_EQ(room.GetGroundHighTrafficPoints(weights).size() + room.GetGroundNoTrafficPoints().size(), 29u * 20);
  sitter->Remove();
  Wait(6.5f);
  EXPECT_EQ(room.GetDogTrafficScore(), 0);
}

TEST_F(OneRoom, AReservedNookIsNotSecluded) {
  std::vector<float> weights;
  const Vector3 corner = room.GetWorldPositionForGridSquare({0, 0});
  EXPECT_THAT(room.GetGroundIsolationPositions(weights), testing::Contains(corner));
  room.ReserveTile({1, 0});
  EXPECT_THAT(room.GetGroundIsolationPositions(weights), testing::Not(testing::Contains(corner)));
}

TEST_F(OneRoom, FurnitureClearsItsPlace) {
  const Ref<Object> ball = Spawn("Items/Toys/Ball", room.GetWorldPositionForGridSquare({11, 11}) + Vector3{0, 0.6f, 0});
  const auto* daisy = Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/Plants/Daisy");
  ObjectPlacementManager::PlacePlant(room, *daisy, {44, 44});
  const RoomBase::Info chair = Place("Decoration/Armchair", {10, 10});
  EXPECT_TRUE(room.placedPlants.empty());
  EXPECT_FALSE(ball->Get<BoundingBoxComponent>()->CheckGlobalIntersect(true, true));
  EXPECT_EQ(room.GetPlacedObjectInfoForObject(chair->objectRef, false), chair);
  EXPECT_FALSE(room.GetPlacedObjectInfoForObject(chair->objectRef, true));
}

TEST_F(OneRoom, HiddenDogsCloseUpAndComeBack) {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> first = AddBaseDog(floor), second = AddBaseDog(floor + Vector3{6, 0, 0});
  const Vector3 was = second->Position();
  for (const Ref<Object>& dog : {first, second, second}) DogHider::HideDog(dogs->GetIDFromDog(dog));
  Wait(1);
  EXPECT_EQ(second->Position().x, 10010);
  first->Remove();
  EXPECT_FALSE(DogHider::IsDogHidden(first));
  DogHider::UnhideDog(dogs->GetIDFromDog(second));
  EXPECT_EQ(second->Position(), was);
  Wait(2);
  EXPECT_EQ(RoomOf(second), 0u);
}

TEST_F(OneRoom, GravitySettingsGoRound) {
  const auto effect = room.object->Add<RoomEffectAntiGrav>();
  for (const char* name : {"Saturn", "Jupiter", "Flipped", "Random", "Earth"}) {
    effect->CycleGravity();
    EXPECT_EQ(effect->GetGravModName(), name);
    EXPECT_EQ(effect->GetGravMod(), effect->GetGravMod());
  }
}
