/*
 * Draws one goal's row from the goal's current status, hiding what a mystery must not tell yet.
 * The row does not follow changes by itself: whoever creates it sets goal first, then calls
 * Refresh, and calls it again after a claim.
 */
#include "progression/goals/screens/GoalListItem.h"

#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalsController.h"

COMPONENT(GoalListItem)

KitPiece& GoalListItem::Row() const {
  return *object->Get<KitPiece>();
}

bool GoalListItem::HidesName() const {
  return goal->mysteryNameDescription && GoalsController::GetStatusForID(goal->GetID()) == GoalStatus::INCOMPLETE;
}

bool GoalListItem::HidesReward() const {
  return goal->mysteryUnlock && GoalsController::GetStatusForID(goal->GetID()) != GoalStatus::CLAIMED;
}

std::string GoalListItem::GetName() const {
  return HidesName() ? mysteryGoalNameString : TextOfTerm(goal->localizedName.c_str());
}

void GoalListItem::Refresh(const std::string& rewardSprite) {
  const GoalStatus status = GoalsController::GetStatusForID(goal->GetID());
  const bool isOpen = status == GoalStatus::INCOMPLETE, isClaimed = status == GoalStatus::CLAIMED;
  KitPiece& row = Row();
  row.text = GetName();
  row.SetIcon(rewardSprite);
  // Progress appears only for an open, unhidden goal that needs more than one step: "2/5" is
  // shown, "0/1" is not.
  row.value = isOpen && goal->conditionCount > 1 && !HidesName() ? goal->GetProgressText() : "";
  row.color = isOpen ? colorIncomplete : isClaimed ? colorClaimed : colorUnclaimed;
  row.badge = status == GoalStatus::UNCLAIMED ? "!" : "";
  checkMark->Activate(isClaimed);
}
