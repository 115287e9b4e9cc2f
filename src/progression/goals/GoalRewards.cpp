/*
 * Turns a reached goal into its reward. ClaimGoal checks the status, marks the goal as claimed and
 * then hands out what the reward type calls for; a dog takes the longer way through GiveDog, which
 * requests it and stores it once it exists.
 */
#include "progression/goals/GoalRewards.h"

#include "dog/genome/GeneMigration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "player/inventory/InventoryManager.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"

/// It needs a body for a moment, to get its record and its portrait; then it waits in the storage.
static void GiveDog(const GoalObject& goal) {
  static constexpr Vector3 outOfSight{0, 0, -100};
  const Ref<DogRegistration> dogs = Global<DogRegistration>();
  DogRequest gift{.pos = outOfSight,
                  .dogGene = goal.dogRewardGene,
                  .customDogAge = goal.dogRewardAge,
                  .respectMaxDogs = false,
                  .dogProfile = SaveableDogProfile{goal.GetDogRewardName()},
                  .customDogPersonality = goal.dogRewardPersonality};
  // Works on the request's copy, so the goal's own data stays as loaded.
  if (gift.dogGene) MigrateSaveableDogGene(*gift.dogGene);
  // Holds its own reference to the registration and nothing of the goal, so it does not depend on
  // this function's locals. A request may answer with no dog, and then nothing is stored.
  gift.callback = [dogs](Ref<Object> dog) {
    if (dog) dogs->StoreDog(dogs->GetIDFromDog(dog));
  };
  dogs->RequestNewDog(std::move(gift));
}

bool ClaimGoal(const GoalObject& goal) {
  if (GoalsController::GetStatusForID(goal.GetID()) != GoalStatus::UNCLAIMED) return false;
  // Marked before the reward is given, so a second claim, even one set off by the giving, stops at
  // the check above.
  GoalsController::SetGoalClaimed(goal.GetID());

  PlayerInventory& inventory = Global<InventoryManager>()->playerInventory;
  switch (goal.rewardType) {
    case GoalRewardType::INVENTORY_ITEM:
      inventory.AddObjectToIventory(goal.itemReward, goal.rewardCount, false);
      if (goal.itemReward && goal.itemReward->type == ItemType::TOY) inventory.MarkItemAsNew(goal.itemReward);
      break;
    case GoalRewardType::RESEARCHABLE: Global<ResearchManager>()->UnlockSpecificResearch(goal.researchReward); break;
    case GoalRewardType::DOG: GiveDog(goal); break;
    case GoalRewardType::FOOD_TYPE: inventory.UnlockFood(goal.foodUnlockReward); break;
    case GoalRewardType::ROOM: Global<DogHome>()->UnlockAdditionalPens(1); break;
    case GoalRewardType::DOG_EGG:
      // A rewardCount of 3 makes three separate eggs.
      for (int i = 0; i < goal.rewardCount; ++i) inventory.AddEggToInventory({}, false);
      break;
    case GoalRewardType::GAMEPLAY: break;  // whom it concerns asks for the goal's status
  }
  return true;
}
