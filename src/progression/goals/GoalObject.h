#pragma once
#include <string>

#include "engine/base/Fields.h"
#include "progression/goals/GoalCondition.h"

/// One goal, as a file in "Goals" describes it.
// Stand-in: its reward and its pictures are missing.
struct GoalObject {
  std::string goalName;
  std::string hiddenIDModifier;              // lets goals share a name
  std::string localizedName, localizedDesc;  // terms
  GoalCondition condition = GoalCondition::NONE;
  int conditionCount = 1;  // at which it is reached
  FIELDS(goalName, hiddenIDModifier, localizedName, localizedDesc, condition, conditionCount)

  std::string GetID() const { return goalName + hiddenIDModifier; }
  /// Like "3/5".
  std::string GetProgressText() const;
};
