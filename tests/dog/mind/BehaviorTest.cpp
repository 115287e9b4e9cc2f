#include "dog/mind/Minds.h"
#include "dog/mind/developer/BehaviorWords.h"
#include "player/placement/ObjectPlacementManager.h"

namespace {

/// The template "Idle", to be rewritten by each test.
struct Runs : Minds {
  Runs() {
    ai->SetEnabled(false);
    brain->LockNeeds();
    brain->SetNeed(Need::Boredom, 0.5f);
    run.exitConditions.clear();
    run.afterExitConditions = AfterExitConditionsMet::FINISH;
  }
  DogBehaviorBase& run = *Behavior("Idle");
};

TEST_F(Runs, TheEndPaysOnlyWhenItIsNaturalAndAnEarlyOneOnlyWithACause) {
  run.actions = {DogAction::WAIT_ONE_SECOND};
  run.needLoot = {{Need::Boredom, 0.1f}};
  run.earlyEndLoot = {{Need::Boredom, -0.3f}};
  Force("Idle");
  ai->ForceInterruptBehavior();
  EXPECT_FLOAT_EQ(brain->GetCurrentBoredom(), 0.5f);
  Force("Idle");
  Wait(1.2f);
  EXPECT_FLOAT_EQ(brain->GetCurrentBoredom(), 0.6f);
  Force("Idle");
  ai->ForceInterruptBehavior(room->object);
  EXPECT_FLOAT_EQ(brain->GetCurrentBoredom(), 0.3f);

  run.priority = BehaviorPriority::Critical;
  run.lockoutTime = 2;
  Force("Idle");
  ai->ForceInterruptBehavior(room->object);
  EXPECT_EQ(Doing(), "Idle");
  EXPECT_FALSE(Force("Idle")) << "locked out";
  Wait(2.1f);
  EXPECT_TRUE(Force("Idle"));
}

TEST_F(Runs, DevelopersAreToldTheirKind) {
  const std::pair<const char*, const char*> cases[] = {{"Idle", ""},
                                                       {"GrabObject", "targeted GrabObject"},
                                                       {"WalkToNewRoom", "room WalkToNewRoom"},
                                                       {"SleepInBed", "reserve NONE"},
                                                       {"DigHole", "builds"}};
  for (const auto& [name, kind] : cases) EXPECT_EQ(KindOf(*Behavior(name)), kind);
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(GetRoomEnum(run), DogBehaviorRoomEnum::NONE);
  EXPECT_EQ(Errors(), "Attempting to grab a room enum for a non-room behavior: Idle\n");
}

TEST_F(Runs, AWaitOfAnEarlierRunDoesNotHurryTheNext) {
  run.actions = {DogAction::WAIT_ONE_SECOND};
  Force("Idle");
  Wait(0.7f);
  Force("Idle");
  Wait(0.7f);
  EXPECT_EQ(Doing(), "Idle");
  Wait(0.5f);
  EXPECT_EQ(Doing(), "");
}

TEST_F(Runs, TimeCountsOnlyWhileTheConditionsBeforeItHold) {
  run.exitConditions = {{.type = ExitConditionType::NEED_CONDITION,
                         .needCondition = {Need::Boredom, ComparisonOperator::GREATER_THAN, 0.7f}},
                        {.type = ExitConditionType::TIME, .time = 1}};
  run.needLoot = {{Need::Boredom, 0.2f, PayoutTime::CONTINUOUS}};
  run.continuousPayoutLootTimer = 2;
  Force("Idle");
  Wait(2.8f);
  EXPECT_EQ(Doing(), "Idle");
  Wait(0.4f);
  EXPECT_EQ(Doing(), "");
}

TEST_F(Runs, ASecondReservationAndTheEndBothFreeTheFloor) {
  const auto IsReserved = [&](Vector3 place) {
    return room->IsTileReserved(ObjectPlacementManager::GetGridSquareForPositionAndRoom(place, *room));
  };
  Force("Idle");
  run.ReservePositionInRoom({-8, 0, 0}, *room);
  run.ReservePositionInRoom({8, 0, 0}, *room);
  EXPECT_FALSE(IsReserved({-8, 0, 0}));
  EXPECT_TRUE(IsReserved({8, 0, 0}));
  ai->ForceInterruptBehavior();
  EXPECT_FALSE(IsReserved({8, 0, 0}));
}

// --- the rules that the code sets on the templates that ship

using Templates = Minds;

TEST_F(Templates, EveryNameGroupAndCommandHasOne) {
  EXPECT_EQ(Errors(), "");
  EXPECT_EQ(ai->GetAllBehaviors().size(), NamesOf<DogBehaviorEnum>().size() - 1);
  for (const auto& [name, value] : NamesOf<FixationType>())
    EXPECT_TRUE(name == "NONE" || name == "DOG" || ai->GetFirstBehaviorOfGroup(FixationType(value))) << name;
  for (const auto& [name, value] : NamesOf<IndicatorAction>())
    EXPECT_EQ(bool(ai->GetBehaviorForIndicatorAction(IndicatorAction(value))),
              name.starts_with("DOG") && name != "DOG_SELF_DROP")
        << name;
  EXPECT_TRUE(ai->GetFirstBehaviorOfGroup(FixationType::LAY_EGGS)->IsReserveBehavior());
  for (const char* name : {"Idle", "Howl"})
    EXPECT_TRUE(Behavior(name)->startConditions.empty() && Behavior(name)->lockoutTime == 0) << name;
}

TEST_F(Templates, EachCanEndAndCanBeNamed) {
  using enum DogAction;
  for (const Ref<DogBehaviorBase>& behavior : ai->GetAllBehaviors()) {
    SCOPED_TRACE(behavior->Name());
    EXPECT_TRUE(ValueOf<DogBehaviorEnum>(behavior->Name()));
    EXPECT_EQ(behavior->IsTargeted(), ValueOf<DogBehaviorTargetedEnum>(behavior->Name()).has_value());
    EXPECT_TRUE(!behavior->canReinforce || !behavior->localizedName.empty());
    if (behavior->actions.empty()) continue;
    for (const DogAction step : {SIT, BARK, RAPID_BARK, EAT, BUCK, BUCK_CHAIN, RUCKUS, GROUND_GOOF, STANDING_TEETER,
                                 STANDING_TEETER_RUCKUS, PLAY_DEAD, DEATH_KNELL, SLEEP})
      EXPECT_TRUE(behavior->actions.back() != step || !behavior->exitConditions.empty()) << NameOf(step);
  }
}

TEST_F(Templates, ADogAloneInABareRoomCanHelpEveryNeedButHunger) {
  ai->SetEnabled(false);
  Wait(1);
  for (const Need need : {Need::Energy, Need::Boredom, Need::Stress, Need::Anger})
    for (const float value : {0.f, 0.15f, 0.49f}) {
      brain->SetNeed(need, value);
      EXPECT_FALSE(ai->FindCandidates({.neededNeed = need}).combos.empty()) << NameOf(need) << value;
    }
}

}  // namespace
