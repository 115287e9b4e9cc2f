/*
 * Tests ghosts that come from a dog's memorial: whom they pass through, when they give way, and
 * what becomes of things in their belly. The fixture sets up one memorial, and the ghost manager
 * spawns from its ID. A ghost takes several frames to come, so a test either waits for it through
 * the fixture or steps in while it is on its way. Removing the memorial or filling the home ends a
 * ghost, after which references to it test as false.
 */
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/registry/HomeForDogs.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "engine/physics/Physics.h"
#include "persistence/records/SaveFile.h"
#include "progression/ghosts/GhostManager.h"

struct Ghosts : HomeForDogs {
  Ghosts() {
    stone = world.Make(Template("things/Machines/Memorial"), Vector3{});
    stone->Add<PlacedObjectID>()->SetUID(memorialID);
    stone->Get<::RegisterTaggedObject>()->ManualRegister(true);
    stone->Get<DogMemorial>()->dog = {.dogName = "Rex", .dogAge = DogAge::ADULT};
    Frame();
  }

  // Half a second passes first, because a spawn need not have become a dog request at once. The
  // result tests as false if no ghost came.
  Ref<Object> Arrival() {
    Wait(0.5f);
    WaitForDogs();
    Frame();
    return world.Find("Dog: Rex");
  }
  Ref<Object> Summon() {
    ghosts->SpawnGhost(memorialID);
    return Arrival();
  }
  bool PassThrough(Object& one, Object& other) {
    return world.Get<Physics>().DoesIgnore(*one.GetBelow<Collider>(), *other.GetBelow<Collider>());
  }

  static constexpr uint64_t memorialID = 7;
  Ref<GhostManager> ghosts = Global<GhostManager>();
  Ref<Object> stone;
};

TEST_F(Ghosts, PassThroughDogsAndGiveWayToThem) {
  dogs->maxDogs = 3;
  // Declarators are initialized from left to right, so the ghost comes between the two dogs and is
  // tried against one of either order.
  const Ref<Object> earlier = Invite(), ghost = Summon(), later = Invite();
  ASSERT_TRUE(ghost);
  EXPECT_TRUE(PassThrough(*ghost, *earlier));
  EXPECT_TRUE(PassThrough(*ghost, *later));
  // Three are in the home, but the ghost is not saved.
  EXPECT_EQ(dogs->GetSavedDogs().dogs.size(), 2);
  // The ghost counts towards the three places, so the fourth guest gets in by taking its place.
  EXPECT_TRUE(Invite());
  EXPECT_FALSE(ghost);
  EXPECT_EQ(ghosts->GetGhostCount(), 0);
}

TEST_F(Ghosts, OneOnItsWayTurnsBackWhenItsPlaceOrItsMemorialIsGone) {
  dogs->maxDogs = 1;
  ghosts->SpawnGhost(memorialID);
  while (!dogs->HasOutstandingDogRequests()) Frame();
  const Ref<Object> living = Invite();
  EXPECT_TRUE(living);
  EXPECT_FALSE(Arrival());

  dogs->maxDogs = 2;
  ghosts->SpawnGhost(memorialID);
  // With two places there is room, so only the missing stone can keep this ghost away.
  stone->Remove();
  EXPECT_FALSE(Arrival());
  EXPECT_EQ(dogs->GetAllDogs(), std::vector{living});
}

TEST_F(Ghosts, AToyIsSmallInTheBellyButSavedAndReturnedAsItWas) {
  const Ref<Object> ghost = Summon(), toy = Spawn(ball, {5, 3, 0});
  toy->SetLocalScale({3, 3, 3});
  Frame();
  const float mass = toy->Get<Body>()->mass;
  GhostEatBehavior& belly = *ghost->Get<GhostEatBehavior>();
  belly.Swallow(*toy);
  Wait(1);
  // The toy is shrunk only in the world; its record keeps the scale of 3.
  EXPECT_EQ(Vector3(registry->GetSaveableTaggedObjectForObject(toy, true)->scenePiece->transform.localScale).x, 3);
  EXPECT_LT(toy->Scale().x, 2);
  EXPECT_LT((toy->Position() - ghost->Get<LegController>()->bodyFront->Position()).Length(), 1.5f);

  bool isStepDone = false;
  // What is already in the belly counts as eaten at once, so the callback runs before RequestEat
  // returns.
  belly.RequestEat(toy, [&] { isStepDone = true; });
  EXPECT_TRUE(isStepDone);

  stone->Remove();
  Frame();
  EXPECT_FALSE(ghost);
  EXPECT_EQ(toy->Scale().x, 3);
  EXPECT_EQ(toy->Get<Body>()->mass, mass);
  EXPECT_TRUE(toy->GetBelow<Collider>());
  EXPECT_FALSE(toy->Get<Joint>());
}

TEST_F(Ghosts, FoodThatBecomesEctoplasmIsUsedUp) {
  GhostEatBehavior& belly = *Summon()->Get<GhostEatBehavior>();
  const Ref<Object> food = Spawn(apple, {5, 3, 0});
  Frame();
  belly.Swallow(*food);
  Wait(61);
  EXPECT_FALSE(food);
  EXPECT_EQ(Held(apple), 0);
  // The belly now holds another object in place of the apple.
  EXPECT_EQ(belly.GetCurrentlyEatenObject()->name, "Ectoplasm");
}
