#include <gmock/gmock.h>

#include "dog/body/head/MouthController.h"
#include "engine/physics/Collider.h"
#include "home/BuiltHome.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipeFlyZone.h"
#include "home/pipes/PipeTriggers.h"

/// A pipe that rises by four cells between two elbows.
struct TwoRooms : testing::Test, BuiltHome {
  const uint64_t low = AddRoom("Snug", -4, -2), high = AddRoom("Snug", 2, 2);
  const uint64_t pipeID = *construction->BuildPipe({low, RIGHT}, {high, LEFT});
  const Ref<Pipe> pipe = construction->GetObjectForUID(pipeID)->Get<Pipe>();
};

TEST_F(TwoRooms, ADogWalksThereAndBack) {
  const Ref<Object> dog = AddBaseDog(FloorOf(low)), landing = world.Make("Landing");
  landing->SetPosition(FloorOf(high));
  const auto trigger = landing->Add<BoxCollider>();
  trigger->SetShape({{}, {4, 4, 9}});
  trigger->MakeTrigger();
  const auto zone = landing->Add<PipeLandingZone>();
  EXPECT_GT(Send(dog, high, 60), 0);
  EXPECT_FALSE(IsInPipe(dog));
  EXPECT_GT(Send(dog, low, 60), 0);
  EXPECT_FALSE(pipe->DefaultDirection());
  EXPECT_EQ(zone->dogCount, 1) << "however many of its parts came in";
}

TEST_F(TwoRooms, WhatIsInThePipeTouchesNoRoomWhoseGravityCouldPullIt) {
  const Ref<Object> ball = Spawn("Items/Toys/Ball", FloorOf(low));
  const auto box = ball->Get<BoundingBoxComponent>();
  EXPECT_EQ(box->GetRoomUID(false, true), low);
  ball->GetBelow<Body>()->isKinematic = true;
  ball->SetPosition(pipe->createdSegments[pipe->createdSegments.size() / 2]->object->Position());
  box->ForceUpdateBoundingBox();
  EXPECT_FALSE(box->GetRoomUID(false, true));
}

TEST_F(TwoRooms, DogsThatMeetInThePipeBothGetThrough) {
  const Ref<Object> up = AddBaseDog(FloorOf(low)), down = AddBaseDog(FloorOf(high));
  bool isUp = false, isDown = false;
  while (!(isUp && isDown) && world.clock.now < 120) {
    isUp = isUp || Send(up, high, 0.1f) >= 0;
    isDown = isDown || Send(down, low, 0.1f) >= 0;
  }
  EXPECT_TRUE(isUp && isDown);
}

TEST_F(TwoRooms, WhoWaitsInAMouthGoesWhenTheOthersHaveCome) {
  const auto Held = [&](const Ref<PipePiece>& mouth) {
    const Ref<Object> ball = Spawn("Items/Toys/Ball", mouth->entryTriggerCollider->Bounds().centre);
    ball->GetBelow<Body>()->isKinematic = true;
    pipe->OnObjectInEntrance(*ball, mouth->entryTriggerCollider);
    return ball;
  };
  Held(pipe->GetFirstSegment());
  const Ref<Object> other = Held(pipe->GetLastSegment());
  Wait(0.1f);
  EXPECT_FALSE(pipe->DefaultDirection());
  other->SetPosition(FloorOf(low));
  Wait(0.1f);
  EXPECT_TRUE(pipe->DefaultDirection());
}

TEST_F(TwoRooms, ADogThatCannotGetOutOfTheMouthGoesBack) {
  const Ref<Object> dog = AddBaseDog(FloorOf(low));
  for (const Ref<Body>& body : dog->GetAllBelow<Body>()) body->isKinematic = true;
  pipe->OnObjectInEntrance(*dog, pipe->GetFirstSegment()->entryTriggerCollider);
  const Vector3 chest = dog->Get<LegController>()->bodyFront->Position();
  dog->SetPosition(dog->Position() + pipe->GetLastSegment()->entryTriggerCollider->Bounds().centre - chest);
  Wait(2);
  EXPECT_TRUE(pipe->DefaultDirection());
  Wait(2);
  EXPECT_FALSE(pipe->DefaultDirection());
}

TEST_F(TwoRooms, ALoosePipeFlowsAwayFromWhateverComesInHoweverLongItIs) {
  const Ref<Object> loose = world.Make(Template("home/pipes/Pipe"), FloorOf(low) + Vector3{0, 100, 0});
  const Ref<Pipe> body = loose->Get<Pipe>();
  body->segments = {PipeSegmentType::Right};
  body->CreatePipeSystem();
  for (const size_t pieces : {1u, 2u}) {
    ASSERT_EQ(body->createdSegments.size(), pieces);
    const float start = body->createdSegments.front()->Bounds().Low().x;
    const float end = body->createdSegments.back()->Bounds().High().x;
    for (const bool fromStart : {true, false, true}) {
      const Ref<Object> ball = Spawn("Items/Toys/Ball", FloorOf(low));
      ball->SetPosition({fromStart ? start - 2 : end + 2, loose->Position().y, loose->Position().z});
      ball->GetBelow<Body>()->SetVelocity({fromStart ? 15.f : -15.f, 0, 0});
      const auto IsThrough = [&] { return fromStart ? ball->Position().x > end + 1 : ball->Position().x < start - 1; };
      EXPECT_TRUE(WaitUntil(5, IsThrough)) << pieces << " pieces, from its " << (fromStart ? "start" : "end");
      DogRegistration::SafeDestroy(ball);
    }
    body->AddPipeSegment(PipeSegmentType::Right);
  }
  body->SetScaleFactor(0.5f);
  EXPECT_FLOAT_EQ(body->GetLastSegmentCenter().x - body->GetFirstSegmentCenter().x, 10.5f);
  body->AddPipeSegment(PipeSegmentType(9));
  EXPECT_TRUE(Log::Has("Invalid PipeSegmentType"));
}

TEST_F(TwoRooms, ADogKeepsItsBall) {
  const Ref<Object> dog = AddBaseDog(FloorOf(low));
  Wait(1);
  const Ref<Object> ball = Spawn("Items/Toys/Ball", dog->Get<DogAI>()->MouthPosition() + Vector3{-0.6f, 0, 0});
  const auto mouth = dog->Get<MouthController>();
  mouth->GrabObject(ball, true);
  ASSERT_TRUE(WaitUntil(3, [&] { return bool(mouth->GetCarriedObject()); }));
  EXPECT_GT(Send(dog, high, 60), 0);
  EXPECT_TRUE(mouth->GetCarriedObject());
}

TEST_F(TwoRooms, AllThingsTravelWithoutRacing) {
  float way = 1;
  for (const InventoryItem* item : Global<InventoryManager>()->AllItems()) {
    if (item->itemName == "Cocoon") continue;  // it needs a dog, and hangs from the ceiling
    if (item->itemName == "ApplePip" || item->itemName == "IvyCutting") continue;  // they root where they land
    if (item->itemName == "Injection") continue;  // a sample for developers, of no kind that pipes push
    way = -way;
    const Ref<Object> thing = Spawn(Resources::PathOf(item), FloorOf(way > 0 ? low : high) + Vector3{8 * way, 3, 0});
    const Ref<Body> body = thing->GetBelow<Body>();
    body->SetVelocity({15 * way, 2, 0});
    float fastest = 0;
    EXPECT_TRUE(WaitUntil(10,
                          [&] {
                            fastest = std::max(fastest, body->Velocity().Length());
                            return RoomOf(thing) == (way > 0 ? high : low);
                          }))
        << item->itemName << " ended " << thing->Position().x - FloorOf(low).x << " along and "
        << thing->Position().y - FloorOf(low).y << " up";
    EXPECT_LT(fastest, 100) << item->itemName;
    Wait(1);
    DogRegistration::SafeDestroy(thing);
  }
}

TEST_F(TwoRooms, WhatIsInAPipeOfALoadedGameTravelsOnAsItDid) {
  for (const float speed : {15.f, -15.f}) {
    std::vector<Ref<Object>> balls;
    for (const Ref<PipePiece>& piece : pipe->createdSegments) {
      const auto* item = Global<InventoryManager>()->GetItemForPath("Items/Toys/Ball");
      balls.push_back(home->TrySpawnItem(item, piece->Bounds().centre, {}, false));
      balls.back()->Get<Body>()->SetVelocity(DirectionOf(piece->flyZone->segmentDir) * speed);
    }
    const uint64_t goal = speed > 0 ? high : low;
    EXPECT_TRUE(WaitUntil(8, [&] {
      return std::ranges::all_of(balls, [&](const Ref<Object>& ball) { return RoomOf(ball) == goal; });
    })) << speed;
    for (const Ref<Object>& ball : balls) DogRegistration::SafeDestroy(ball);
  }
}

TEST_F(TwoRooms, WhoIsInAPipeThatGoesIsPutIntoARoom) {
  const Ref<Object> dog = AddBaseDog(FloorOf(low));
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
