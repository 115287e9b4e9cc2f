#pragma once
#include "engine/scene/Template.h"
#include "player/hud/HudScreen.h"

class GoalListItem;
class Image;
class KitPiece;
class TextLabel;
struct GoalObject;

/// The window of the goals: first those that can be claimed, then the open ones, then those that are done.
class GoalsGUIManager : public HudScreen {
 public:
  void OnGUIOpened() override;
  void CloseGUI();
  void ClaimSelectedGoal();
  CALLS(CloseGUI, ClaimSelectedGoal)

  void Created() override;
  void Removed() override;

 private:
  void LoadGoals();
  void SelectGoal(Ref<GoalListItem> item);
  std::string RewardSpriteOf(const GoalListItem& item) const;
  void UpdateCompletionText();

  std::vector<const GoalObject*> goalOrder;  // others are not shown
  Ref<Object> goalListContentHolder;
  Template goalListObjectBlueprint, unlockPopup;
  Ref<TextLabel> selectedGoalNameText, selectedGoalDescriptionText, selectedGoalProgressText;
  Ref<TextLabel> selectedGoalRewardCountText, completionPercentageText;
  Ref<KitPiece> selectedGoalRewardImage;
  Ref<Image> progressBar;
  Ref<Object> selectedGoalInProgressHolder, selectedGoalUnclaimedHolder, selectedGoalClaimedHolder;
  std::string newRoomSprite, mysterySprite;
  std::string panelOpenSound = "goalsPanel_open", panelCloseSound = "goalsPanel_close";
  std::string mysteryGoalDescriptionString = "??????????";
  FIELDS(goalOrder, goalListContentHolder, goalListObjectBlueprint, unlockPopup, selectedGoalNameText,
         selectedGoalDescriptionText, selectedGoalProgressText, selectedGoalRewardCountText, completionPercentageText,
         selectedGoalRewardImage, progressBar, selectedGoalInProgressHolder, selectedGoalUnclaimedHolder,
         selectedGoalClaimedHolder, newRoomSprite, mysterySprite, panelOpenSound, panelCloseSound,
         mysteryGoalDescriptionString)

  Ref<GoalListItem> selected;
  Ref<Object> rewardCard;
  bool isOpen = false;
};
