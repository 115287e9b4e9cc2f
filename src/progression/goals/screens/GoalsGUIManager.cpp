/*
 * Runs the goals screen: a list of rows, the details of the selected one, and the button that
 * claims it. OnGUIOpened locks the world's sounds and builds the list, and Removed undoes the
 * lock. Selecting a row fills the details from GoalsController, and claiming refreshes row,
 * details and percentage before the reward card appears. Rows keep their place after a claim; they
 * are sorted only when the list is built.
 */
#include "progression/goals/screens/GoalsGUIManager.h"

#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "port/AndroidAdLib.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalRewards.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/screens/GoalListItem.h"
#include "progression/goals/screens/GoalRewardCard.h"

COMPONENT(GoalsGUIManager)

void GoalsGUIManager::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  AndroidAdLib::OnScreenOpened();
}

void GoalsGUIManager::OnGUIOpened() {
  // A second call does nothing, so the lock is taken once and the rows are not doubled.
  if (std::exchange(isOpen, true)) return;
  object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::DOG_GOALS_GUI);
  LoadGoals();
  UpdateCompletionText();
  object->world.Get<Sound>().Play(panelOpenSound);
}

void GoalsGUIManager::CloseGUI() {
  Global<GUIManagerPens>()->OnGoalsGUIClosed();
}

void GoalsGUIManager::Removed() {
  if (rewardCard) rewardCard->Remove();
  // A screen that never opened holds no lock to give back, and when the application ends there is
  // no point in sounds.
  if (!isOpen || object->world.CurrentEnding() == Ending::Application) return;
  object->world.Get<SFXOverlord>().UnlockInWorldSFX(LockReason::DOG_GOALS_GUI);
  object->world.Get<Sound>().Play(panelCloseSound);
}

void GoalsGUIManager::LoadGoals() {
  // One pass per status, each in goalOrder. A claimed, an open and an unclaimed goal, in that
  // order, are listed in reverse, and the unclaimed one starts out selected.
  for (const GoalStatus status : {GoalStatus::UNCLAIMED, GoalStatus::INCOMPLETE, GoalStatus::CLAIMED})
    for (const GoalObject* goal : goalOrder) {
      if (!goal || GoalsController::GetStatusForID(goal->GetID()) != status) continue;
      const auto item = object->world.Make(goalListObjectBlueprint, {}, goalListContentHolder)->Get<GoalListItem>();
      item->object->name = goal->GetID();
      item->goal = goal;
      item->Refresh(RewardSpriteOf(*item));
      item->Row().OnClick([this, item] { SelectGoal(item); });
      if (!selected) SelectGoal(item);
    }
}

std::string GoalsGUIManager::RewardSpriteOf(const GoalListItem& item) const {
  const std::string sprite = item.goal->GetRewardSprite(newRoomSprite);
  // The mystery picture also stands in for a reward without a picture.
  return item.HidesReward() || sprite.empty() ? mysterySprite : sprite;
}

void GoalsGUIManager::SelectGoal(Ref<GoalListItem> item) {
  // Cleared before the new row is marked, so choosing the same row again leaves it selected.
  if (selected) selected->Row().isSelected = false;
  selected = item;
  item->Row().isSelected = true;

  const GoalObject& goal = *item->goal;
  const bool isMystery = item->HidesName();
  selectedGoalNameText->text = item->GetName();
  selectedGoalDescriptionText->text = isMystery ? mysteryGoalDescriptionString : TextOfTerm(goal.localizedDesc.c_str());
  selectedGoalProgressText->text = isMystery ? item->GetName() : goal.GetProgressText();
  // 3 of 5 fills 0.6 of the bar. The divisor is at least 1, so a count of 0 cannot divide by zero.
  progressBar->amount = isMystery ? 0 : float(goal.GetProgress()) / float(std::max(goal.conditionCount, 1));
  selectedGoalRewardImage->SetIcon(RewardSpriteOf(*item));
  const bool isCounted = goal.rewardType == GoalRewardType::INVENTORY_ITEM && goal.rewardCount > 1;
  selectedGoalRewardCountText->text = isCounted ? "x" + std::to_string(goal.rewardCount) : "";

  const GoalStatus status = GoalsController::GetStatusForID(goal.GetID());
  // An open goal with a count of 1 shows none of the three holders.
  selectedGoalInProgressHolder->Activate(status == GoalStatus::INCOMPLETE && goal.conditionCount > 1);
  selectedGoalUnclaimedHolder->Activate(status == GoalStatus::UNCLAIMED);
  selectedGoalClaimedHolder->Activate(status == GoalStatus::CLAIMED);
}

void GoalsGUIManager::UpdateCompletionText() {
  completionPercentageText->text = FillPlaceholder(ScriptLocalization::GUI::GUI_GOALS_COMPLETION(),
                                                   GoalsController::GetCompletionPercentageAsString());
}

void GoalsGUIManager::ClaimSelectedGoal() {
  if (!selected) return Log::Error("Invalid goal selected!");
  if (!ClaimGoal(*selected->goal)) return;
  // Must follow the claim: only now does HidesReward let go of a mystery, so row, details and card
  // show the true picture.
  selected->Refresh(RewardSpriteOf(*selected));
  SelectGoal(selected);
  UpdateCompletionText();
  rewardCard = object->world.Make(unlockPopup);
  rewardCard->Get<GoalRewardCard>()->Show(*selected->goal, RewardSpriteOf(*selected));
}
