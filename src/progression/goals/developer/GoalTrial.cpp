#include "engine/scene/Template.h"
#include "progression/goals/GoalObject.h"
#include "progression/goals/GoalsController.h"

/// Lets a script reach a goal without its deeds.
class GoalTrial : public Component {
  void Reach(const std::string& goalID) {
    if (const GoalObject* goal = GoalsController::GetGoalForID(goalID))
      GoalsController::SetGoalEvent(goal->condition, goal->conditionCount);
  }
  CALLS(Reach)
};
COMPONENT(GoalTrial)
