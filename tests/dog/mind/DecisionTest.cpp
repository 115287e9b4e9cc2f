#include <numeric>

#include "dog/actions/objects/InteractableBase.h"
#include "dog/mind/Minds.h"
#include "dog/mind/distractions/Distractions.h"

namespace {

using Decisions = Minds;

TEST_F(Decisions, DrawsMatchTheirWeights) {
  ai->ForceInterruptBehavior();
  const DogAI::Candidates candidates = ai->FindCandidates({});
  std::map<Ref<DogBehaviorBase>, int> drawn;
  for (int i = 0; i < 100000; ++i) ++drawn[ai->ChooseBehavior(candidates)->behavior];
  const float sum = std::accumulate(candidates.weights.begin(), candidates.weights.end(), 0.f);
  ASSERT_GT(candidates.combos.size(), 8);
  for (size_t i = 0; i < candidates.combos.size(); ++i)
    EXPECT_NEAR(drawn[candidates.combos[i].behavior] / 100000.0, candidates.weights[i] / sum, 0.01);
}

TEST_F(Decisions, AWeightIsTheSquareOfNeedDistanceAndCharacter) {
  ai->SetEnabled(false);
  const Ref<Object> food = Spawn(kibble, {-10, 0.5f, 0});
  Wait(1);
  brain->SetNeed(Need::Hunger, 0.4f);  // not happy, so no mood counts
  const float distance = (food->Get<BoundingBoxComponent>()->GetBoxCenter() - ai->MouthPosition()).Length();
  const float multiplier =
      food->Get<InteractableBase>()->GetMultiplierForBehavior(DogBehaviorTargetedEnum::EatFood_Standard);
  const float score = ((1 + 2 * (0.6f * 0.6f - 0.3f * 0.3f)) * multiplier + 1) * (1.2f - (distance - 3) / 17) / 25;
  const float plain = WeightOf("EatFood_Standard", food);
  EXPECT_NEAR(plain, score * score * 1000, plain * 0.001f);
  brain->personality.foodPersonality = FoodPersonalityType::FOOD_OBSESSED;
  EXPECT_NEAR(WeightOf("EatFood_Standard", food), 4 * plain, plain * 0.001f);

  food->Get<InteractableBase>()->Remove();
  EXPECT_EQ(WeightOf("EatFood_Standard", food), 0) << "what cannot be used is no candidate";
}

TEST_F(Decisions, ALayaboutLikesRestAndAGoofLikesActs) {
  ai->SetEnabled(false);
  brain->SetNeed(Need::Energy, 0.4f);
  using enum EnergyPersonalityType;
  const auto Weigh = [&](const char* act, EnergyPersonalityType energy) {
    brain->personality.energyPersonality = energy;
    return WeightOf(act);
  };
  EXPECT_GT(Weigh("Sleep", LAYABOUT), Weigh("Sleep", STANDARD));
  EXPECT_GT(Weigh("Sleep", STANDARD), Weigh("Sleep", GOOF));
  EXPECT_GT(Weigh("Ruckus", GOOF), Weigh("Ruckus", STANDARD));
}

TEST_F(Decisions, WhatCannotBeWalkedToIsNotChosen) {
  ai->SetEnabled(false);
  AddRoom(2, {{60, 5, 0}, {10, 5, 10}});
  const Ref<Object> near = Spawn(bone, {5, 0.5f, 0}), far = Spawn(bone, {60, 0.5f, 0});
  Wait(0.5f);
  EXPECT_FALSE(Force("GrabObject", far));
  EXPECT_FALSE(Force("WalkToNewRoom"));
  EXPECT_TRUE(Force("GrabObject", near));
}

TEST_F(Decisions, AHungryDogEatsATiredOneSleepsAndABoredOnePlays) {
  Spawn(kibble, {7, 0.5f, 4});
  brain->SetNeed(Need::Hunger, 0.4f);
  EXPECT_TRUE(Until([&] { return brain->GetCurrentHunger() > 0.45f; }, 60)) << Doing();
  brain->SetNeed(Need::Hunger, 1);
  brain->SetNeed(Need::Energy, 0.1f);
  EXPECT_TRUE(Until([&] { return brain->IsSleeping(); }, 60)) << Doing();
  brain->SetNeed(Need::Energy, 1);
  brain->SetNeed(Need::Boredom, 0.2f);
  EXPECT_TRUE(Until([&] { return brain->GetCurrentBoredom() > 0.22f; }, 60)) << Doing();
  EXPECT_EQ(Errors(), "");
}

TEST_F(Decisions, ADogLooksNextDoorForFoodOnlyWhenThereIsNothingToEat) {
  brain->SetNeed(Need::Hunger, 0.1f);
  EXPECT_TRUE(Behavior("EatFood_Failure")->InternalStartConditionsMet());
  Spawn(kibble, {-6, 0.5f, 0});
  Wait(0.1f);
  EXPECT_FALSE(Behavior("EatFood_Failure")->InternalStartConditionsMet());
}

TEST_F(Decisions, OneTuneMakesADogDanceAndTwoMakeItBark) {
  room->AddMusicPlayer();
  EXPECT_TRUE(Until([&] { return ai->GetCurrentDistraction() && Doing() == "StandingTeeterRuckus"; }, 20));
  room->AddMusicPlayer();
  EXPECT_TRUE(Until([&] { return Doing() == "BarkRapidly"; }, 20));
}

TEST_F(Decisions, ADistractionYieldsOnlyToAHigherOneOrToStress) {
  const auto Offer = [&](auto distraction) {
    return ai->TryAddNewDistraction(std::make_shared<decltype(distraction)>(distraction), false);
  };
  ASSERT_TRUE(Offer(DistractionBark(*ai, 1)));
  EXPECT_FALSE(Offer(DistractionBarkRandomly(*ai, 1, true)));
  EXPECT_FALSE(Offer(DistractionMoveAwayFromDogs(*ai, 0))) << "no chance";
  ASSERT_TRUE(Offer(DistractionSleepImmediately(*ai, 1)));
  EXPECT_EQ(Doing(), "SleepImmediately");
  EXPECT_FALSE(Offer(DistractionBarf(*ai, 1)));

  ASSERT_TRUE(Force("RollOver"));
  ai->LockDistractions();
  brain->SetNeed(Need::Stress, 0.45f);
  EXPECT_TRUE(
      Until([&] { return ai->GetCurrentDistraction() && ai->GetCurrentDistraction()->Name() == "Need : Stress"; }, 4));
}

TEST_F(Decisions, ACommandHoldsOffFixationsButNotANewDistraction) {
  ASSERT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{-12, 0, 0}));
  EXPECT_TRUE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_WALK_HERE, nullptr, Vector3{12, 0, 7})) << "called anew";
  EXPECT_FALSE(ai->TryAddNewDistraction(std::make_shared<DistractionGrowl>(*ai, 1, nullptr), false)) << "nobody there";
  Wait(3);
  EXPECT_EQ(Doing(), "WalkToSpecificPosition");
  EXPECT_FALSE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_SELF_DROP)) << "no template";
  EXPECT_TRUE(ai->TryAddNewDistraction(std::make_shared<DistractionBarf>(*ai, 1), false));
  EXPECT_FALSE(ai->TryRunIndicatorBehavior(IndicatorAction::DOG_SELF_SIT)) << "barfing cannot be cancelled";
}

TEST_F(Decisions, ADullThingLastsUntilABetterOneComesToMind) {
  brain->LockNeeds();
  ai->LockDistractions();
  ai->ForceInterruptBehavior();
  for (const Ref<DogBehaviorBase>& behavior : ai->GetAllBehaviors()) behavior->advertise = behavior->Name() == "Idle";
  ASSERT_TRUE(Until([&] { return Doing() == "Idle"; }, 30));
  Wait(8);
  EXPECT_EQ(Doing(), "Idle");
  Behavior("Ruckus")->advertise = true;
  EXPECT_TRUE(Until([&] { return Doing() == "Ruckus"; }, 2));
}
}  // namespace
