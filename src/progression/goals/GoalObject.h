#pragma once
#include <string>

#include "persistence/records/DogRecords.h"
#include "progression/goals/GoalCondition.h"
#include "progression/goals/Researchable.h"

enum class GoalRewardType { INVENTORY_ITEM, RESEARCHABLE, DOG, FOOD_TYPE, ROOM, DOG_EGG, GAMEPLAY };

/// One goal, as a file in "Goals" describes it.
struct GoalObject {
  std::string goalName;
  std::string hiddenIDModifier;                           // lets goals share a name
  std::string localizedName, localizedDesc;               // terms
  const RoomCustomizationObject* requiredItem = nullptr;  // what serves the food that it gives
  bool mysteryNameDescription = false;                    // until it is reached
  bool mysteryUnlock = false;                             // until it is claimed
  GoalCondition condition = GoalCondition::NONE;
  int conditionCount = 1;  // at which it is reached

  GoalRewardType rewardType = GoalRewardType::INVENTORY_ITEM;
  int rewardCount = 1;                        // of items or eggs
  const InventoryItem* itemReward = nullptr;  // of eggs, only their name and picture
  const Researchable* researchReward = nullptr;
  DogAge dogRewardAge = DogAge::ADULT;
  std::optional<SaveableDogGene> dogRewardGene;
  SaveableDogProfile dogRewardProfile;  // its name is a term
  SaveableDogPersonality dogRewardPersonality;
  std::string customDogRewardSprite;  // also of what changes the game
  const InventoryItem* foodUnlockReward = nullptr;
  std::string gameplayUnlockText, gameplayUnlockDescription;  // terms
  FIELDS(goalName, hiddenIDModifier, localizedName, localizedDesc, requiredItem, mysteryNameDescription, mysteryUnlock,
         condition, conditionCount, rewardType, rewardCount, itemReward, researchReward, dogRewardAge, dogRewardGene,
         dogRewardProfile, dogRewardPersonality, customDogRewardSprite, foodUnlockReward, gameplayUnlockText,
         gameplayUnlockDescription)

  std::string GetID() const { return goalName + hiddenIDModifier; }
  /// Its counter, up to its count.
  int GetProgress() const;
  /// Like "3/5".
  std::string GetProgressText() const;
  /// In the player's language.
  std::string GetDogRewardName() const;
  /// The resource path of a picture; empty when it has none.
  std::string GetRewardSprite(const std::string& newRoomSprite) const;
};
