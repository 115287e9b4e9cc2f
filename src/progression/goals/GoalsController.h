#pragma once
#include <map>

#include "progression/goals/GoalCondition.h"

/// Counts what goals count. There are no goals yet.
class GoalsController {
 public:
  static void ReportGoalEvent(GoalCondition goalReported, int counter) { counters[goalReported] += counter; }
  static void SetGoalEvent(GoalCondition goalReported, int counter) { counters[goalReported] = counter; }
  static int GetCounterForCondition(GoalCondition condition) {
    const auto found = counters.find(condition);
    return found != counters.end() ? found->second : 0;
  }

 private:
  static inline std::map<GoalCondition, int> counters;
};
