#pragma once
#include "engine/scene/Template.h"

class KitPiece;
struct GoalObject;

/// The row of one goal: butter with a badge while it can be claimed, stamped afterwards.
class GoalListItem : public Component {
 public:
  const GoalObject* goal = nullptr;

  /// A mystery keeps its name, description and progress to itself until it is reached, and its reward until it is
  /// claimed.
  bool HidesName() const;
  bool HidesReward() const;
  std::string GetName() const;

  /// Shows the goal as it stands now.
  void Refresh(const std::string& rewardSprite);
  KitPiece& Row() const;

 private:
  Ref<Object> checkMark;
  Color colorClaimed, colorUnclaimed, colorIncomplete;
  std::string mysteryGoalNameString = "????";
  FIELDS(checkMark, colorClaimed, colorUnclaimed, colorIncomplete, mysteryGoalNameString)
};
