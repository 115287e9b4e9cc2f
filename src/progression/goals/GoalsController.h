#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Signal.h"
#include "progression/goals/GoalCondition.h"
#include "progression/goals/GoalStatus.h"

struct GoalObject;
struct SaveableGoals;

/// The whole game reports here what happens. A goal whose count is reached waits to be claimed; none ever goes back.
class GoalsController {
 public:
  // --- Reports. Those made during the tutorial are lost.

  static void ReportGoalEvent(GoalCondition goalReported, int counter = 1);
  static void SetGoalEvent(GoalCondition goalReported, int valueToSet);
  static int GetCounterForCondition(GoalCondition condition);

  // --- goals

  static const std::vector<const GoalObject*>& AllGoals() { return allGoals; }
  static int GetGoalCount() { return int(allGoals.size()); }
  /// None, and an error, for an id that no goal has.
  static const GoalObject* GetGoalForID(const std::string& goalID);
  static GoalStatus GetStatusForID(const std::string& goalID);
  static void SetGoalClaimed(const std::string& goalID);
  static bool HasUnclaimedGoals();
  /// The claimed share of all goals, without a percent sign.
  static std::string GetCompletionPercentageAsString();

  // --- for the HUD's pop-up and its badge

  static inline Signal<const GoalObject&> goalCompleted;
  static inline Signal<bool> unclaimedGoalsChanged;
  static void CheckForUnclaimedGoals() { unclaimedGoalsChanged(HasUnclaimedGoals()); }

  // --- loading and saving

  /// Reads the goals and forgets all progress.
  static void Initialize();
  /// Statuses of goals that the game no longer has are kept for the next save.
  static void LoadSaveableGoals(const SaveableGoals* goalsStructure);
  static SaveableGoals GetSaveableGoals();

 private:
  static void AddMissingEntries();
  static void CheckForGoalCompletion();

  static constexpr const char* basePath = "Goals";
  static inline std::vector<const GoalObject*> allGoals;
  static inline std::map<std::string, GoalStatus> goalIDToStatusDict;
  static inline std::map<GoalCondition, int> conditionCounterDict;
};
