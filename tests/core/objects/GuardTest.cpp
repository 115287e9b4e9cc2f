/*
 * Checks what becomes of things that get outside the bounds of the world: items go back to the
 * inventory, eggs return as eggs or vanish as duds, and owned dogs are put into a room. A thing
 * has a frame to settle inside before it is moved out, and the next frames have to deal with it.
 */
#include "SmallHome.h"
#include "breeding/eggs/DogEgg.h"
#include "core/objects/OOBDestroy.h"

TEST_F(SmallHome, WhatLeavesTheWorldIsCollectedOnce) {
  world.Get<Physics>().gravity = {};
  // Without gravity `low` stays at -199, just inside the limit, which `lost` meets at exactly
  // -200.
  const Ref<Object> low = Spawn(ball, {0, -199, 0}), lost = Spawn(ball, {9, 0, 0});
  Frame();
  Frame();
  EXPECT_TRUE(low);
  lost->SetPosition({9, -200, 0});
  Frame();
  Frame();
  EXPECT_FALSE(lost);
  EXPECT_EQ(Held(ball), 1);

  const Ref<Object> placed = Spawn(apple, {});
  placed->Get<::RegisterTaggedObject>()->SetSafeDestroy(false);
  Frame();
  placed->SetPosition({20000, 0, 0});
  Frame();
  Frame();
  EXPECT_EQ(Held(apple), 1) << "even one that was marked comes back, since it was not used up";
}

TEST_F(SmallHome, LostEggsAreCollectedAndDudsRemoved) {
  const auto Egg = [&](bool isDud) {
    const Ref<Object> egg = Spawn(ball, {});
    egg->tag = Tags::EGG;
    const auto content = egg->Add<DogEgg>();
    content->isDud = isDud;
    content->content.fertilized = true;
    Frame();
    egg->SetPosition({0, 10001, 0});
    return egg;
  };
  const Ref<Object> good = Egg(false), dud = Egg(true);
  Frame();
  Frame();
  EXPECT_FALSE(good || dud);
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldEggs(true), 1);
  // The egg was spawned from the ball's item, but must be counted as an egg and not as a ball too.
  EXPECT_EQ(Held(ball), 0);
  EXPECT_FALSE(Log::Has("This shouldn't have been possible"));
}

TEST_F(SmallHome, DogsComeBackToTheirRoom) {
  world.Get<Physics>().gravity = {};
  AddRoom(1, {{}, {8, 4, 4}});
  AddRoom(2, {{40, 0, 0}, {8, 4, 4}});
  const Ref<Object> homeless = AddDog(1000, {}), settled = AddDog(1001, {4, 0, 0});
  // The record names room 2 although the dog stands nearer to room 1, so the return must go by the
  // record and not by the place.
  dogs->UpdateSaveableDog({.dogID = 1001, .roomUID = 2, .inWorld = true});
  Frame();
  homeless->SetPosition({0, -500, 0});
  const auto front = settled->Get<LegController>()->bodyFront;
  settled->SetPosition({NAN, 0, 0});
  EXPECT_EQ(front->Position(), (Vector3{3, 0, 0})) << "a place that is not a number is none";
  // The toy is at 9990 and the dog goes to 10001; bringing the dog back to about z = 0 shifts what
  // it holds by the same distance, to about -11.
  const Ref<Object> toy = Spawn(ball, {0, 5, 9990});
  ObjectConnectionsManager::OnObjectGrabbedByDog(settled, toy);
  settled->SetPosition({0, 0, 10001});
  for (int i = 0; i < 10; ++i) Frame();
  ASSERT_TRUE(homeless && settled);
  EXPECT_LT(toy->Position().z, 0) << "what is linked to the dog has heard of it";
  EXPECT_EQ(homeless->Get<BoundingBoxComponent>()->GetRoomUID(true), 1);
  EXPECT_EQ(settled->Get<BoundingBoxComponent>()->GetRoomUID(true), 2);
  const auto back = settled->Get<LegController>()->bodyBack;
  EXPECT_NEAR((front->Position() - back->Position()).Length(), 2, 0.01f) << "in one piece";

  for (const SaveableDog& record : dogs->GetAllOwnedDogs()) dogs->roster.RemoveOwnedDog(record);
  settled->SetPosition({0, -500, 0});
  Frame();
  Frame();
  EXPECT_FALSE(settled) << "it is nobody's dog";
}
