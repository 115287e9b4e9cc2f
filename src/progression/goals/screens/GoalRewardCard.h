#pragma once
#include "engine/scene/Template.h"

class KitPiece;
class TextLabel;
struct GoalObject;

/// Tells the player what he has got for a goal.
class GoalRewardCard : public Component {
 public:
  void Show(const GoalObject& goal, const std::string& rewardSprite);

  void Created() override;

 private:
  Ref<KitPiece> unlockIconHolder;
  Ref<TextLabel> unlockNameText, unlockSecondaryText;
  FIELDS(unlockIconHolder, unlockNameText, unlockSecondaryText)
};
