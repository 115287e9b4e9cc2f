/*
 * Tutorial, goals, memorials and capsules are tried in a home started from a save that each test
 * shapes for itself. A test usually reports an event or sets a counter, lets frames pass and then
 * reads goal states, screens or the inventory. Some travel to the breeding center and back, so
 * that what they read has gone through saving and loading. Dogs and some other things arrive only
 * after a few frames, and such steps wait for them first.
 */
#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "progression/Progression.h"

#include "core/registry/TagGrabber.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/labels/DogNameInput.h"
#include "engine/resources/Languages.h"
#include "home/construction/ConstructionManager.h"
#include "player/inventory/screens/ObjectUnlockGUI.h"
#include "presentation/kit/KitPiece.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalRewards.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"
#include "progression/goals/screens/GoalListItem.h"
#include "progression/tutorial/TutorialController.h"
#include "progression/tutorial/TutorialPopup.h"

// --- the tutorial

TEST_F(Progression, EveryStateGoesOnInAHomeThatHasNothing) {
  for (int state = 0; state < int(TutorialState::FINISHED); ++state) {
    SCOPED_TRACE(NameOf(TutorialState(state)));
    // The save has a home that is no longer fresh but holds nothing, so no state can count on
    // things placed earlier.
    Start(TutorialState(state), [](PlayerData& data) { data.dogPenHome.emplace().freshHome = false; });
    // Each state must put something in front of the player: a pop-up, a name input, an unlock
    // window, an arrow or a tip. Without one the tutorial would be stuck.
    EXPECT_TRUE(Until([&] {
      return world.FindComponent<TutorialPopup>() || world.FindComponent<DogNameInput>() ||
             world.FindComponent<ObjectUnlockGUI>() || IsShown("TutorialArrowDogStorage") ||
             Global<GUIManagerPens>()->tutorialTipsObject->IsActive();
    }));
    EXPECT_EQ(Global<ConstructionManager>()->GetNumberOfCreatedRooms(), 1);
  }
}

TEST_F(Progression, NamingADogDoesNotEndTheTutorialWithoutItsGoal) {
  Start(TutorialState::FINAL_UNLOCKS);
  ASSERT_TRUE(Until([&] { return bool(world.FindComponent<TutorialPopup>()); }));
  // Both events arrive while the pop-up is still open, and they must not carry the tutorial past
  // its texts.
  TutorialController::OnDogNamed();
  GoalsController::ReportGoalEvent(GoalCondition::HATCH_EGG);
  const Ref<TutorialPopup> popup = world.FindComponent<TutorialPopup>();
  for (int text = 0; text < 3; ++text) {
    // The reference turns false if the pop-up is removed, so replacing it by a new one for each
    // text would fail here.
    ASSERT_TRUE(popup) << "one pop-up shows all three texts";
    popup->OnOkayButtonPressed();
  }
  EXPECT_EQ(GoalsController::GetStatusForID("MovingIn"), GoalStatus::UNCLAIMED);
  EXPECT_EQ(GoalsController::GetStatusForID("OneMoreThen"), GoalStatus::INCOMPLETE);
  EXPECT_FALSE(Global<GUIManagerPens>()->IsBGLocked());
}

TEST_F(Progression, OnlyTheFirstEggLeadsToTheBreedingConsole) {
  Start();
  // The two reports are plain functions, so they can be compared to tell which one leads to the
  // arrow. Each opens a pop-up the first time and none the second.
  for (const auto tell : {TutorialController::ReportEggCollected, TutorialController::OnBreedingGUIOpened}) {
    tell();
    world.FindComponent<TutorialPopup>()->OnOkayButtonPressed();
    EXPECT_EQ(IsShown("TutorialArrowBreeding"), tell == TutorialController::ReportEggCollected);
    tell();
    EXPECT_FALSE(world.FindComponent<TutorialPopup>());
  }
}

// --- goals

TEST_F(Progression, EachGoalPaysOnceAndAllIsThereAfterAJourney) {
  Start();
  // The save may already hold eggs, so only the difference is checked later.
  const size_t eggsAtFirst = Inventory().GetNumberOfHeldEggs(false);
  for (const GoalObject* goal : GoalsController::AllGoals()) EXPECT_FALSE(ClaimGoal(*goal)) << goal->goalName;
  for (const GoalObject* goal : GoalsController::AllGoals()) {
    // Puts the counter straight at the number the goal asks for, which makes it claimable without
    // playing it through.
    GoalsController::SetGoalEvent(goal->condition, goal->conditionCount);
    EXPECT_TRUE(ClaimGoal(*goal)) << goal->goalName;
  }
  // Gift dogs arrive some time after the claim. They must be there before the journey saves the
  // game, or the names checked at the end could be missing.
  ASSERT_TRUE(Until([] { return !Global<DogRegistration>()->HasOutstandingDogRequests(); }));
  EXPECT_TRUE(Global<ConstructionManager>()->CanPlaceMoreRooms());
  TravelAndReturn();

  // Refusal after the journey shows that the claims were saved, and no goal pays twice.
  for (const GoalObject* goal : GoalsController::AllGoals()) EXPECT_FALSE(ClaimGoal(*goal)) << goal->goalName;
  EXPECT_EQ(GoalsController::GetCompletionPercentageAsString(), "100");
  EXPECT_EQ(Inventory().GetNumberOfItemHeld(Item("Items/Toys/Ball")), 2);
  EXPECT_EQ(Inventory().GetNumberOfHeldEggs(false), eggsAtFirst + 17);
  EXPECT_TRUE(Inventory().GetUnlockStatusForFood(Item("Items/Food/Cheese")));
  EXPECT_EQ(Global<DogHome>()->GetNumberOfAllowedPens(), 8);
  EXPECT_THAT(Global<ResearchManager>()->GetSaveableResearch().completedResearchIDs, testing::Contains("Television"));
  // Reward dogs wait in storage, so dogs out in the world are left out of the comparison.
  std::vector<std::string> stored;
  for (const SaveableDog& dog : Global<DogRegistration>()->GetAllOwnedDogs())
    if (!dog.inWorld) stored.push_back(dog.dogName);
  EXPECT_THAT(stored, testing::UnorderedElementsAre("Aunt Marmalade", "Ottoman", "Sir Grumble", "The Committee"));
}

TEST_F(Progression, AMemorialStandsWhereItsCoreLay) {
  Start();
  const auto box = Global<DogHome>()->GetTargetRoom()->Get<BoundingBoxComponent>();
  // The box size serves as half an extent here: middle plus or minus it reaches the walls, and 0.6
  // - half.y lies 0.6 above the floor.
  const Vector3 middle = box->GetBoxCenter(), half = box->GetBoxSize();
  // Six places near the walls, four of them close to the corners, where there is the least room
  // for a stone.
  for (const float x : {-0.93f, 0.f, 0.93f})
    for (const float z : {-0.9f, 0.9f}) {
      const Vector3 place = middle + Vector3{x * half.x, 0.6f - half.y, z * half.z};
      const Ref<Object> core = Global<DogHome>()->TrySpawnItem(Item("Items/Special/DogCore"), place, {}, false);
      // Half a second lets the core settle, so its resting place is measured and not the point
      // where it was dropped.
      for (int frame = 0; frame < 30; ++frame) world.Tick(1 / 60.f);
      const Vector3 lay = core->Get<BoundingBoxComponent>()->GetBoxCenter();
      core->Get<DogCore>()->Memorialize();
      world.Tick(1 / 60.f);
      const auto stone = world.FindComponent<DogMemorial>();
      ASSERT_TRUE(stone) << "refused at " << x << " " << z;
      const Vector3 way = stone->object->Get<BoundingBoxComponent>()->GetBoxCenter() - lay;
      // Height is left out, since only the way across the floor counts. A stone near a wall may
      // shift by less than 1.3.
      EXPECT_LT(std::hypot(way.x, way.z), 1.3f) << "at " << x << " " << z;
      // The old stone has to be gone before the next round, or the search would find it in place
      // of the new one.
      stone->RemoveCore(true);
      world.Tick(1 / 60.f);
      world.Tick(1 / 60.f);
    }
}

TEST_F(Progression, InEveryLanguageTextsAskForAsManyDeedsAsGoalsDo) {
  Start();
  for (const std::string& language : Languages::Names()) {
    Languages::SetCurrent(language);
    for (const GoalObject* goal : GoalsController::AllGoals()) {
      // A goal that asks for more than one deed must show its number in digits: for 15 the text
      // has to contain 15. Digits inside a longer number would match too.
      const std::string count = goal->conditionCount > 1 ? std::to_string(goal->conditionCount) : "";
      EXPECT_THAT(Languages::Text(goal->localizedDesc).value_or(""), testing::HasSubstr(count)) << language;
    }
  }
  // Other tests read texts in English, and the language outlives this test.
  Languages::SetCurrent("english");
}

TEST_F(Progression, GiftDogsAreWhatTheirGoalsNeed) {
  Start();
  const auto Grow = [&](const char* goalID) {
    Ref<Object> grown;
    // The dog is handed over in a callback at a later frame, so the function waits for it before
    // it returns the reference.
    Global<DogRegistration>()->RequestNewDog({.pos = {5, -9, 5},
                                              .dogGene = GoalsController::GetGoalForID(goalID)->dogRewardGene,
                                              .callback = [&](Ref<Object> dog) { grown = dog; }});
    EXPECT_TRUE(Until([&] { return bool(grown); }));
    return grown;
  };
  const auto LegLetters = [](const char* goalID) {
    const std::string& letters = GoalsController::GetGoalForID(goalID)->dogRewardGene->domRecGene;
    // The last eight letters are four pairs. In the first gift one pair is Aa, so its trait is
    // carried but does not show, and in the second all four are aa.
    return letters.substr(letters.size() - 8);
  };
  EXPECT_EQ(LegLetters("OneMoreThen"), "AaAAAAAA");
  EXPECT_EQ(LegLetters("ThreeWillDo"), "aaaaaaaa");
  EXPECT_NE(Grow("FamilyTree")->Get<DogLooks>()->chosenWingType, WingType::NO_WINGS);
  const Ref<DogLooks> committee = Grow("FamilyThicket")->Get<DogLooks>();
  EXPECT_EQ(committee->chosenHeadCount, 2);
  EXPECT_EQ(committee->chosenTailNumber, 2);
}

TEST_F(Progression, ASavedCounterCompletesItsGoalAndTheListShowsWhatIsDue) {
  Start(TutorialState::FINISHED, [](PlayerData& data) {
    // The counter is saved without any status for its goals, so on loading the progress has to be
    // worked out from the number. "Gone" is there to see that its status is kept when the goals
    // are saved again.
    const std::map<GoalCondition, int> counters{{GoalCondition::PET_DOG, 4}};
    const std::map<std::string, GoalStatus> statuses{{"MovingIn", GoalStatus::CLAIMED},
                                                     {"Gone", GoalStatus::UNCLAIMED}};
    data.goals = {SerializableDictionary<GoalCondition, int>(counters),
                  SerializableDictionary<std::string, GoalStatus>(statuses)};
  });
  Global<GUIManagerPens>()->ShowGoalsGUI();
  std::vector<std::string> rows;
  for (const auto& row : world.FindComponent<GoalListItem>()->object->Parent()->GetAllBelow<GoalListItem>())
    rows.push_back(row->Row().text + row->Row().badge + row->Row().value);
  ASSERT_EQ(rows.size(), GoalsController::GetGoalCount());
  EXPECT_EQ(rows.front(), "Who Is Good?!");
  // The goal already claimed in the save comes last.
  EXPECT_EQ(rows.back(), "Moving In");
  EXPECT_THAT(rows, testing::Contains("Worn Smooth4/15"));
  EXPECT_EQ(std::ranges::count(rows, "????"), 3);

  std::map<std::string, GoalStatus> saved;
  GoalsController::GetSaveableGoals().goalStatusDict.Load(saved);
  EXPECT_EQ(saved["Gone"], GoalStatus::UNCLAIMED);
}

// --- capsules

TEST_F(Progression, CapsulesGiveEachThingOnceAndThenToys) {
  Start();
  const Ref<ResearchManager> research = Global<ResearchManager>();
  const size_t atFirst = research->GetSaveableResearch().completedResearchIDs.size();
  size_t opened = 0;
  for (; research->DoesUnlockedResearchExist(); ++opened) {
    const Ref<Capsule> capsule = MakeCapsule();
    capsule->Open();
    world.FindComponent<ObjectUnlockGUI>()->OnOkButtonClicked();
    world.Tick(1 / 60.f);
  }
  // Each opening must add exactly one completed research. A repeated gift would leave the list
  // shorter than the number of capsules opened.
  EXPECT_EQ(research->GetSaveableResearch().completedResearchIDs.size(), atFirst + opened);
  EXPECT_EQ(opened, 59);

  // With nothing left to unlock, the capsule opens no window and gives a toy, which may take some
  // frames to appear.
  MakeCapsule()->Open();
  EXPECT_FALSE(world.FindComponent<ObjectUnlockGUI>());
  EXPECT_TRUE(Until([] { return TagGrabber::GetObjectsForTag(TagsEnum::TOY).size() == 1; }));
}

TEST_F(Progression, ACapsuleThatIsThrownAwayFreesThePlaceOfItsDog) {
  Start();
  const Ref<Capsule> capsule = MakeCapsule();
  // A dog in a capsule takes one of the ten places before it is let out, so nine remain.
  capsule->SetContainedDog({});
  EXPECT_EQ(Global<DogHome>()->GetRemainingAllowedDogs(), 9);
  capsule->object->Remove();
  // The place is free again once the removal of the capsule has had a frame to take effect.
  world.Tick(1 / 60.f);
  EXPECT_EQ(Global<DogHome>()->GetRemainingAllowedDogs(), 10);
}
