/*
 * Keeps a counter for each condition and a status for each goal, and moves goals from incomplete
 * to unclaimed when their counter reaches their count. Reports end in SetGoalEvent, which stores
 * the value and checks the goals; claiming comes from outside through SetGoalClaimed. Initialize
 * has to run before saved progress is loaded, since it reads the goals and clears both maps.
 * Listeners hear of each completion and of changes that concern the badge.
 */
#include "progression/goals/GoalsController.h"

#include <climits>

#include "engine/resources/Resources.h"
#include "persistence/clock/GlobalClock.h"
#include "persistence/records/SaveFile.h"
#include "progression/goals/GoalObject.h"
#include "progression/tutorial/TutorialController.h"

// --- reports

void GoalsController::ReportGoalEvent(GoalCondition goalReported, int counter) {
  // Added in 64 bits and clamped, so a counter at 2147483647 stays there on a further report
  // instead of overflowing.
  const int64_t sum = int64_t(GetCounterForCondition(goalReported)) + counter;
  SetGoalEvent(goalReported, int(std::clamp<int64_t>(sum, INT_MIN, INT_MAX)));
}

void GoalsController::SetGoalEvent(GoalCondition goalReported, int valueToSet) {
  if (goalReported == GoalCondition::NONE || TutorialController::IsTutorialActive()) return;
  conditionCounterDict[goalReported] = valueToSet;
  CheckForGoalCompletion();
}

int GoalsController::GetCounterForCondition(GoalCondition condition) {
  const auto found = conditionCounterDict.find(condition);
  return found != conditionCounterDict.end() ? found->second : 0;
}

void GoalsController::CheckForGoalCompletion() {
  for (const GoalObject* goal : allGoals) {
    GoalStatus& status = goalIDToStatusDict[goal->GetID()];
    // A goal past INCOMPLETE is skipped, so a counter that falls later takes nothing back.
    if (status != GoalStatus::INCOMPLETE || GetCounterForCondition(goal->condition) < goal->conditionCount) continue;
    // Set before the signals go out: a listener that reports another event re-enters this loop and
    // must not find the goal incomplete again, or it would be announced twice.
    status = GoalStatus::UNCLAIMED;
    const auto clock = GlobalIfAny<GlobalClock>();
    const int minutes = clock ? int(clock->GetCurrentTimespan().GetTotalMinutes()) : 0;
    Log::Info("Goal completed in minute " + std::to_string(minutes) + ": " + goal->goalName);
    goalCompleted(*goal);
    unclaimedGoalsChanged(true);
  }
}

// --- goals

const GoalObject* GoalsController::GetGoalForID(const std::string& goalID) {
  for (const GoalObject* goal : allGoals)
    if (goal->GetID() == goalID) return goal;
  Log::Error("No goal found for goalID: " + goalID);
  return nullptr;
}

GoalStatus GoalsController::GetStatusForID(const std::string& goalID) {
  const auto found = goalIDToStatusDict.find(goalID);
  return found != goalIDToStatusDict.end() ? found->second : GoalStatus::INCOMPLETE;
}

void GoalsController::SetGoalClaimed(const std::string& goalID) {
  goalIDToStatusDict[goalID] = GoalStatus::CLAIMED;
  CheckForUnclaimedGoals();
}

static int CountGoals(GoalStatus status) {
  // Counts over the loaded goals, not the status map, which may hold ids from a save that no goal
  // has now.
  return int(std::ranges::count(GoalsController::AllGoals(), status,
                                [](const GoalObject* goal) { return GoalsController::GetStatusForID(goal->GetID()); }));
}

bool GoalsController::HasUnclaimedGoals() {
  return CountGoals(GoalStatus::UNCLAIMED) > 0;
}

std::string GoalsController::GetCompletionPercentageAsString() {
  if (allGoals.empty()) return "0";
  // Rounds down: 2 of 3 claimed gives "66", and "100" needs every goal claimed.
  return std::to_string(int(float(CountGoals(GoalStatus::CLAIMED)) / float(allGoals.size()) * 100));
}

// --- loading and saving

void GoalsController::Initialize() {
  allGoals = Resources::LoadAll<GoalObject>(basePath);
  goalIDToStatusDict.clear();
  conditionCounterDict.clear();
  AddMissingEntries();
  CheckForGoalCompletion();
}

void GoalsController::AddMissingEntries() {
  // try_emplace leaves existing entries alone, so this can follow a load without touching saved
  // progress.
  for (const GoalObject* goal : allGoals) goalIDToStatusDict.try_emplace(goal->GetID(), GoalStatus::INCOMPLETE);
  for (const NamedValue& entry : NamesOf<GoalCondition>())
    if (GoalCondition(entry.value) != GoalCondition::NONE) conditionCounterDict.try_emplace(GoalCondition(entry.value));
}

void GoalsController::LoadSaveableGoals(const SaveableGoals* goalsStructure) {
  if (goalsStructure) {
    goalsStructure->goalStatusDict.Load(goalIDToStatusDict);
    goalsStructure->goalConditions.Load(conditionCounterDict);
    AddMissingEntries();
    // A saved counter may already satisfy a goal still saved as incomplete, for instance one that
    // was added since; it completes here without a new report.
    CheckForGoalCompletion();
  }
  CheckForUnclaimedGoals();
}

SaveableGoals GoalsController::GetSaveableGoals() {
  return {SerializableDictionary<GoalCondition, int>(conditionCounterDict),
          SerializableDictionary<std::string, GoalStatus>(goalIDToStatusDict)};
}
