#include "Kennel.h"
#include "dog/actions/digestion/BarfBehavior.h"
#include "dog/actions/digestion/ChokeOnFoodBehavior.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/actions/digestion/EatBehavior.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/registry/roster/LiveState.h"
#include "persistence/clock/PauseController.h"
#include "progression/goals/GoalsController.h"

using Digestion = Kennel;

TEST_F(Digestion, BitesComeByNatureAndNothingIsLeftOrReturned) {
  using enum FoodPersonalityType;
  const Ref<Object> dog = Grow();
  for (const auto& [nature, seconds] : {std::pair(STANDARD, 5.75f), {FOOD_OBSESSED, 2.9f}, {FOOD_AVERSE, 8.7f}}) {
    dog->Get<DoggyBrain>()->personality.foodPersonality = nature;
    const Ref<Object> food = LayBefore(dog, kibble);
    const int held = Held(kibble);
    const double start = world.clock.now;
    dog->Get<MouthController>()->GrabObject(food, true);
    dog->Get<EatBehavior>()->RequestEat(food, count);
    while (dog->Get<EatBehavior>()->IsRunning()) Frame();
    EXPECT_NEAR(world.clock.now - start, seconds, 0.4);
    Wait(0.5f);
    EXPECT_FALSE(food);
    EXPECT_EQ(Held(kibble), held);
  }
  EXPECT_EQ(calls, 3);
  EXPECT_GE(dog->Get<DogPoopController>()->GetPoopMeter(), 10);
  EXPECT_EQ(Errors(), "");
}

TEST_F(Digestion, TheStarredSpeciesGetsTwoBitesInThree) {
  const Eatable& sausage = *Spawn("Items/Food/Sausage", {})->Get<Eatable>();
  int starred = 0, boosted = 0;
  for (int bite = 0; bite < 3000; ++bite) {
    const Eatable::Flora flora = sausage.DrawFlora();
    starred += flora.species == sausage.boostedGutFloraTypes[0];
    boosted += flora.isBoosted;
  }
  EXPECT_NEAR(starred, 2000, 100);
  EXPECT_NEAR(boosted, 1000, 100);
}

TEST_F(Digestion, PoopGetsPressingAndGrowsInsideTheRoom) {
  const Ref<Object> dog = Grow({28.6f, 0, 0});
  DogPoopController& bowels = *dog->Get<DogPoopController>();
  for (int bite = 0; bite < 11; ++bite) bowels.OnBiteTaken();
  EXPECT_EQ(bowels.GetPoopMeter(), 10);
  while (bowels.IsInPoopRoutine()) Wait(0.1f);
  Wait(31);
  EXPECT_TRUE(bowels.NeedsToPoop() && !bowels.NeedsToPoopImmediately());
  Wait(0.5f);
  EXPECT_TRUE(bowels.NeedsToPoopImmediately());
  bowels.Poop();
  Wait(1.5f);
  const Ref<Object> poop = registry->GetAllObjectsForTag(TagsEnum::POOP).at(0);
  EXPECT_NEAR(poop->Scale().x / dog->Scale().x, 1, 0.151);
  EXPECT_LT(poop->Get<Collider>()->Bounds().High().x, 30.3f);
  EXPECT_EQ(bowels.GetPoopMeter(), 0);
}

TEST_F(Digestion, WhatIsStoppedEarlyStaysDown) {
  const Ref<Object> dog = Grow();
  const int barfs = GoalsController::GetCounterForCondition(GoalCondition::BARF);
  dog->Get<BarfBehavior>()->RequestBarf(count);
  Wait(0.3f);
  dog->Get<BarfBehavior>()->RequestStopBarfing();
  Wait(2);
  EXPECT_EQ(calls + dog->Get<LegController>()->GetNumPlantedLegs(), 0);
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::BARF), barfs);

  dog->Get<ChokeOnFoodBehavior>()->RequestChoke(count);
  Wait(2.4f);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(registry->GetAllObjectsForTag(TagsEnum::FOOD).size(), 1u);
}

TEST_F(Digestion, OneEggALifeOrARunOfDuds) {
  DogEggLayingController& eggs = *Grow()->Get<DogEggLayingController>();
  eggs.SetCurrentEggTimer(300);
  EXPECT_TRUE(eggs.ReadyToLayEggs());
  eggs.LayEggs(count, false);
  EXPECT_FALSE(eggs.ReadyToLayEggs() || eggs.CanDogStillLayEggs()) << "a dog stored now would lay it again";
  Wait(3);
  EXPECT_EQ(registry->GetAllObjectsForTag(TagsEnum::EGG).size(), 1u);
  EXPECT_EQ(eggs.GetCurrentEggTimerValue(), 0);

  eggs.SetEggOverride(3);
  eggs.LayEggs(count, false);
  Wait(10);
  EXPECT_EQ(registry->GetAllObjectsForTag(TagsEnum::EGG).size(), 5u);
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(Errors(), "");
}

TEST_F(Digestion, ClocksAndMetersGoThroughTheRecordAndOnlyTheEggClockThroughAPause) {
  const Ref<Object> dog = Grow();
  DogEggLayingController& eggs = *dog->Get<DogEggLayingController>();
  eggs.SetCurrentEggTimer(100);
  eggs.SetCurrentCapsuleTimer(50);
  dog->Get<DogPoopController>()->SetPoopMeter(9);
  dog->Get<DogPoopController>()->OnBiteTaken();
  AddService<PauseController>(GlobalObject::GLOBAL_CLOCK)->RequestPause(LockReason::NONE);
  Wait(2);
  SaveableDog record;
  TakeLiveState(*dog, record, true);

  const Ref<Object> again = Grow({0, 0, 8});
  GiveBackLiveState(*again, record);
  EXPECT_GT(again->Get<DogEggLayingController>()->GetCurrentEggTimerValue(), 100.9f);
  EXPECT_EQ(again->Get<DogEggLayingController>()->GetCurrentCapsuleTimerValue(), 50);
  EXPECT_TRUE(again->Get<DogPoopController>()->IsInPoopRoutine());
}
