#include "dog/body/head/MouthController.h"
#include "dog/mind/Minds.h"
#include "dog/mind/behaviors/DogBehaviorTargeted.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/mind/distractions/Urges.h"

namespace {
using Distractions = Minds;

TEST_F(Distractions, ADogGoesToAPlaceAndTheMarkerVanishes) {
  static constexpr Vector3 place{-10, 0, 5};
  Wait(1);
  ai->ForceInterruptBehavior();
  ASSERT_TRUE(ai->TryAddNewDistraction(std::make_shared<DistractionLocation>(*ai, 1, place), false));
  EXPECT_EQ(Doing(), "WalkToLocation");
  EXPECT_TRUE(world.Find("DistractionLocation Target Object"));
  const auto WayLeft = [&] {
    return ((dog->Get<MouthController>()->MouthPosition(0) - place) * Vector3{1, 0, 1}).Length();
  };
  EXPECT_TRUE(Until([&] { return WayLeft() < 2.5f; }, 60)) << "the marker is a ball of two metres";
  EXPECT_TRUE(Until([&] { return !ai->GetCurrentDistraction(); }, 30));
  Wait(0.1f);
  EXPECT_FALSE(world.Find("DistractionLocation Target Object"));
  EXPECT_EQ(Errors(), "");
}

TEST_F(Distractions, JoyIsOneToo) {
  ai->ForceInterruptBehavior();
  ASSERT_TRUE(ai->TryAddNewDistraction(std::make_shared<DistractionHappy>(*ai, 1), false));
  EXPECT_EQ(ai->GetCurrentBehavior()->fixationType, FixationType::HAPPINESS);
}

TEST_F(Distractions, SayWhatTheyAreAbout) {
  const Ref<DogBehaviorBase> walk = ai->GetFirstBehaviorOfGroup(FixationType::LOCATION_TRANSFORM);
  EXPECT_EQ(DistractionDogBehavior(*ai, 1, walk, dog).ToString(), "DogBehavior : " + dog->name + " : WalkToLocation");
  EXPECT_EQ(DistractionDogBehavior(*ai, 1, walk, nullptr).ToString(), "DogBehavior :  : WalkToLocation");
  EXPECT_EQ(DistractionNeed(*ai, 1, Need::Hunger).ToString(), "Need : Hunger");
}

TEST_F(Distractions, APairedBehaviorIsATargetedOne) {
  const Ref<DogBehaviorPaired> paired = world.Make("GrabObject")->Add<DogBehaviorPaired>();
  EXPECT_TRUE(paired->IsPairedBehavior() && paired->IsTargeted() && paired->PairedTargetConditionsMet(*dog));
}
}  // namespace
