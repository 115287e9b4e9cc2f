/*
 * Works out what a goal shows of itself: its progress, the name of a dog it gives, and the picture
 * of its reward.
 */
#include "progression/goals/GoalObject.h"

#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"

int GoalObject::GetProgress() const {
  // Capped so that a counter of 7 for a count of 5 reads "5/5"; the counter itself runs on.
  return std::min(GoalsController::GetCounterForCondition(condition), conditionCount);
}

std::string GoalObject::GetProgressText() const {
  return std::to_string(GetProgress()) + "/" + std::to_string(conditionCount);
}

std::string GoalObject::GetDogRewardName() const {
  return TextOfTerm(dogRewardProfile.defaultName.c_str());
}

std::string GoalObject::GetRewardSprite(const std::string& newRoomSprite) const {
  const auto IconOf = [](const auto* thing) { return thing ? thing->icon : std::string(); };
  switch (rewardType) {
    case GoalRewardType::INVENTORY_ITEM:
    case GoalRewardType::DOG_EGG: return IconOf(itemReward);
    case GoalRewardType::RESEARCHABLE:
      if (!researchReward) return "";
      // The inventory item goes first; the room object is asked only without one, and a null there
      // yields an empty path.
      return researchReward->inventoryItemUnlock ? IconOf(researchReward->inventoryItemUnlock)
                                                 : IconOf(researchReward->roomCustomizationObjectUnlock);
    case GoalRewardType::DOG:
    case GoalRewardType::GAMEPLAY: return customDogRewardSprite;
    case GoalRewardType::FOOD_TYPE: return IconOf(foodUnlockReward);
    case GoalRewardType::ROOM: return newRoomSprite;
  }
  return "";
}
