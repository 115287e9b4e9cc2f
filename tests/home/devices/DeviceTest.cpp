/*
 * Places devices in a parlor, lets the world run for some seconds and measures what became of
 * balls, dogs and moving parts. The tests share a fixture that builds the room and places things
 * through the inventory, as cells of that room. Since the outcome comes from simulated physics,
 * they compare with tolerances or wait for a condition. Parsing of typed gravity needs no world
 * and is tested alone.
 */
#include <gtest/gtest.h>

#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "home/BuiltHome.h"
#include "home/devices/GravityMachine.h"
#include "home/devices/GravityMachineGUIController.h"
#include "home/devices/IndustrialFan.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

struct Devices : testing::Test, BuiltHome {
  // Must stand before floor: members are set in the order of their declaration, and FloorOf(0)
  // needs the room.
  RoomBase& room = Room(AddRoom("Parlor", 0, 0));
  const Vector3 floor = FloorOf(0);

  // The short wait lets the world run with the new thing before a test relies on it.
  Ref<Object> Place(const std::string& path, Cell cell) {
    const auto* entry = Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/" + path);
    const Ref<Object> placed = ObjectPlacementManager::PlaceObjectManually(room, *entry, cell, 0, false)->objectRef;
    Wait(0.04f);
    return placed;
  }
  static Vector3 ChestOf(Ref<Object> dog) { return dog->Get<LegController>()->bodyFront->Position(); }
};

// Text that is not wholly a finite number gives 1, so "2x" counts as little as "dog". A tie goes
// to the even digit: 0.125 is 12.5 hundredths and becomes 0.12.
TEST(TypedGravity, IsClampedRoundedOrOne) {
  const std::pair<const char*, float> cases[] = {
      {"9", 5},   {"-0.123", -0.12f}, {" +2.4 ", 2.4f}, {"0.125", 0.12f}, {"", 1},
      {"dog", 1}, {"2x", 1},          {"NaN", 1},       {"-Infinity", 1}};
  for (const auto& [typed, wanted] : cases)
    EXPECT_EQ(GravityMachineGUIController::ParseGravMod(typed), wanted) << typed;
}

TEST_F(Devices, GravityPullsABallAsItShouldAndLeavesDogsWhole) {
  GravityMachine& machine = *Place("Misc/GravityMachine", {0, 15})->Get<GravityMachine>();
  const Ref<Object> dog = AddBaseDog(floor);
  for (const float gravity : {0.f, 0.17f, 1.f, 2.4f, -5.f}) {
    machine.SetGravMod(gravity);
    const Ref<Object> ball = Spawn("Items/Toys/Ball", floor + Vector3{9, 9, 0});
    Wait(0.04f);
    // Two readings are compared, so the speed gained before the first one does not matter.
    const float before = ball->Get<Body>()->Velocity().y;
    Wait(0.1f);
    const float wanted = world.Get<Physics>().gravity.y * gravity * 0.1f;
    // The fixed 0.02 leaves some room at zero gravity, where five percent of the wanted change
    // would be nothing.
    EXPECT_NEAR(ball->Get<Body>()->Velocity().y - before, wanted, 0.02f + std::abs(wanted) * 0.05f) << gravity;
    Send(dog, 0, 1);
    Wait(5);
    ASSERT_TRUE(dog);
    // Pressed against the ceiling, it may stick out a little.
    EXPECT_EQ(dog->Get<BoundingBoxComponent>()->GetRoomUID(true, true), 0u) << gravity;
    EXPECT_LT(dog->Get<BoundingBoxComponent>()->GetMaxBound(), 3.5f) << gravity;
    ball->Remove();
  }

  const Ref<Object> second = Place("Misc/GravityMachine", {5, 15});
  // The room heeds both machines: -2 is the mean of -5 and 1. Removing the second must bring back
  // the -5 of the first.
  EXPECT_FLOAT_EQ(room.GetGravMod(), -2);
  ObjectPlacementManager::RemoveObjectManually(room.GetPlacedObjectInfoForObject(second, false), room);
  Wait(0.04f);
  EXPECT_FLOAT_EQ(room.GetGravMod(), -5);
}

TEST_F(Devices, DogsThatFallFromTheCeilingStayInTheRoom) {
  GravityMachine& machine = *Place("Misc/GravityMachine", {0, 15})->Get<GravityMachine>();
  std::vector<Ref<Object>> dogs;
  for (const float x : {-7.f, 0.f, 7.f}) dogs.push_back(AddBaseDog(floor + Vector3{x, 0, -3}));
  // Each change flings the dogs to the other side, with four seconds to get there. The last value
  // is 1, so they are examined under ordinary gravity.
  for (const float gravity : {-5.f, 5.f, -5.f, 5.f, 1.f}) {
    machine.SetGravMod(gravity);
    Wait(4);
  }
  for (const Ref<Object>& dog : dogs) {
    ASSERT_TRUE(dog);
    EXPECT_EQ(RoomOf(dog), 0u);
    // Every body is examined, because a single leg could sink through the floor while the dog
    // still counts as inside.
    for (const Ref<Body>& part : dog->GetAllBelow<Body>())
      EXPECT_GT(part->Position().y, floor.y - 0.5f) << part->object->name;
  }
}

TEST_F(Devices, WhatHangsFromTheWorldComesAlongWithItsThing) {
  for (const auto& [path, part] : {std::pair{"Misc/TrapDoor", "Door"}, {"Walls/PictureWall", "Model/Picture"}}) {
    const auto* entry =
        Global<InventoryManager>()->GetCustomizationObjectForPath(std::string("RoomCustomization/") + path);
    const RoomBase::Info info = ObjectPlacementManager::PlaceObjectManually(room, *entry, {2, 3}, 270, false, 0.75f);
    const Ref<Object> thing = info->objectRef, hanging = thing->Find(part);
    const Pose own = hanging->LocalPose();
    // Compares with the pose taken right after placing, relative to the parent, so moves of the
    // whole thing cancel out. Only the z axis is checked for rotation, to within about 2.6
    // degrees; a turn about that axis is left free, as a picture may swing.
    const auto ExpectInPlace = [&](const char* deed) {
      Wait(1);
      EXPECT_LT((hanging->LocalPose().position - own.position).Length(), 0.02f) << part << " after " << deed;
      EXPECT_GT((hanging->LocalPose().rotation * Vector3{0, 0, 1}).z, 0.999f) << part << " after " << deed;
    };
    ExpectInPlace("its placing");
    ObjectPlacementManager::LiftObject(info, room);
    ObjectPlacementManager::PutDownObject(info, room, {10, 8}, 90, 1.5f);
    ExpectInPlace("a move");
    room.MovePosition(room.object->Position() + Vector3{20, 30, 0}, false);
    ExpectInPlace("a move of the room");
    ObjectPlacementManager::LiftObject(info, room);
    ObjectPlacementManager::PutDownObject(info, room, {3, 8}, 180, 0.5f);
    ExpectInPlace("another move");

    // Spins the part about the axis that ExpectInPlace leaves free. At 5 radians a second a loose
    // part passes the limit of 0.1, nearly 6 degrees, in about 0.02 seconds, so half a second is
    // ample. The picture must give way and the door must not.
    hanging->Get<Body>()->SetAngularVelocity({0, 0, 5});
    const auto IsAskew = [&] { return std::abs((hanging->LocalPose().rotation * Vector3{1, 0, 0}).y) > 0.1f; };
    const bool swings = WaitUntil(0.5f, IsAskew);
    EXPECT_EQ(swings, hanging->name == "Picture");
    ObjectPlacementManager::RemoveObjectManually(info, room);
  }
}

TEST_F(Devices, AFanBlowsHardestNearbyAndShiftsADog) {
  const Ref<Object> fan = Place("Misc/Fan", {13, 16});
  fan->Get<IndustrialFan>()->TurnOn();
  std::vector<float> speeds;
  for (const float distance : {3.f, 11.f, 15.f}) {
    const Ref<Object> ball = Spawn("Items/Toys/Ball", fan->Position() + Vector3{0, 2, -distance});
    Wait(0.06f);
    // The balls lie on the negative z side of the fan, so the sign is turned to make speed away
    // from it positive. At 15 the ball is out of reach and must not move along z at all.
    speeds.push_back(-ball->Get<Body>()->Velocity().z);
    // Gone before the next one comes, so that the balls cannot touch each other.
    ball->Remove();
  }
  EXPECT_GT(speeds[0], speeds[1] * 2);
  EXPECT_GT(speeds[1], 0);
  EXPECT_EQ(speeds[2], 0);
  const Ref<Object> dog = AddBaseDog(fan->Position() + Vector3{0, 0, -3.5f});
  Wait(5);
  // The dog starts 3.5 in front of the fan, so it has to be pushed back by roughly 2.5.
  EXPECT_LT(ChestOf(dog).z, fan->Position().z - 6);
}

TEST_F(Devices, ALauncherThrowsADogAndWaitsForWhatIsUnderItsPad) {
  const Ref<Object> launcher = Place("Toys/Launcher", {12, 8});
  const Ref<Object> pad = launcher->Find("Pad");
  const Ref<Object> dog = AddBaseDog(launcher->Position() + Vector3{0, 1, 0});
  EXPECT_TRUE(WaitUntil(4, [&] { return ChestOf(dog).y > floor.y + 7; }));
  // The dog has to go first, so that the ball alone can keep the pad up.
  DogRegistration::SafeDestroy(dog);
  const Ref<Object> ball = Spawn("Items/Toys/Ball", launcher->Position());
  Wait(3);
  // Three seconds later the pad is still raised, because the ball lies where it would come down.
  // Once the ball is removed, one second must be enough for it to sink back.
  EXPECT_GT(pad->Position().y, floor.y + 2.5f);
  ball->Remove();
  Wait(1);
  EXPECT_NEAR(pad->Position().y, floor.y, 0.05f);
}
