#include <gmock/gmock.h>

#include "dog/body/head/MouthController.h"
#include "home/BuiltHome.h"
#include "home/pipes/Pipe.h"

/// A pipe that rises by four cells between two elbows.
struct TwoRooms : testing::Test, BuiltHome {
  const uint64_t low = AddRoom("Snug", -4, -2), high = AddRoom("Snug", 2, 2);
  const uint64_t pipeID = *construction->BuildPipe({low, RIGHT}, {high, LEFT});
  const Ref<Pipe> pipe = construction->GetObjectForUID(pipeID)->Get<Pipe>();

  Ref<Object> AddBaseDog() { return AddDog({.pos = FloorOf(low), .useBaseGeneWithoutMutation = true}); }
};

TEST_F(TwoRooms, ADogWalksThereAndBack) {
  const Ref<Object> dog = AddBaseDog();
  EXPECT_GT(Send(dog, high, 60), 0);
  EXPECT_FALSE(IsInPipe(dog));
  EXPECT_GT(Send(dog, low, 60), 0);
  EXPECT_FALSE(pipe->DefaultDirection());
}

TEST_F(TwoRooms, ADogKeepsItsBall) {
  const Ref<Object> dog = AddBaseDog();
  Wait(1);
  const Ref<Object> ball = Spawn("Items/Toys/Ball", dog->Get<DogAI>()->MouthPosition() + Vector3{-0.6f, 0, 0});
  const auto mouth = dog->Get<MouthController>();
  mouth->GrabObject(ball, true);
  ASSERT_TRUE(WaitUntil(3, [&] { return bool(mouth->GetCarriedObject()); }));
  EXPECT_GT(Send(dog, high, 60), 0);
  EXPECT_TRUE(mouth->GetCarriedObject());
}

TEST_F(TwoRooms, ThingsTravelBothWaysWithoutRacing) {
  for (const char* item : {"Items/Toys/Ball", "Items/Eggs/Egg", "Items/Toys/Bone", "Items/Food/Kibble"})
    for (const float way : {1.f, -1.f}) {
      const Ref<Object> thing = Spawn(item, FloorOf(way > 0 ? low : high) + Vector3{8 * way, 3, 0});
      const Ref<Body> body = thing->GetBelow<Body>();
      body->SetVelocity({15 * way, 2, 0});
      float fastest = 0;
      EXPECT_TRUE(WaitUntil(10, [&] {
        fastest = std::max(fastest, body->Velocity().Length());
        return RoomOf(thing) == (way > 0 ? high : low);
      })) << item;
      EXPECT_LT(fastest, 100) << item;
      Wait(1);
      thing->Remove();
    }
}

TEST_F(TwoRooms, WhoIsInAPipeThatGoesIsPutIntoARoom) {
  const Ref<Object> dog = AddBaseDog();
  for (const bool isDestroyed : {false, true}) {
    const uint64_t goal = RoomOf(dog) == low ? high : low;
    while (!IsInPipe(dog) || dog->Get<BoundingBoxComponent>()->GetRoomUID(true, true)) {
      Send(dog, goal, 0.1f);
      ASSERT_LT(world.clock.now, 120);
    }
    if (isDestroyed) construction->DestroyPipe(pipeID, true);
    else MoveRoom(low, PlaceOf("Snug", -6, -3));
    Wait(1);
    EXPECT_FALSE(IsInPipe(dog));
    EXPECT_TRUE(RoomOf(dog));
  }
}
