#pragma once
#include "engine/text/TextLabel.h"

/// Drops in from above to tell of a goal that is reached, and springs away again.
class GoalCompletePopup : public Component {
 public:
  Ref<Object> card;
  Ref<TextLabel> goalNameText;
  std::string goalCompleteSound = "goal_complete";
  FIELDS(card, goalNameText, goalCompleteSound)

  void Show(const std::string& goalName);
  bool IsShowing() const { return bool(showing); }

  void Created() override;

 private:
  Routine GoalCompleteRoutine();
  Running showing;
};
