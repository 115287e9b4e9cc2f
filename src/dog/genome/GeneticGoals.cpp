/*
 * Tests the measures of a built dog against a fixed table and returns the goals that hold, in
 * table order.
 */
#include "dog/genome/GeneticGoals.h"

std::vector<GoalCondition> GetGeneticGoals(const GeneticMeasures& dog) {
  // The tests are independent, so one dog can reach several goals: two tails give both TAIL and
  // MULTIPLE_TAILS. With a scale.max of 2, LARGE_DOG begins at a gain of 1.7.
  const struct {
    GoalCondition goal;
    bool isReached;
  } tests[] = {
      {GoalCondition::MORE_THAN_4_LEGS, dog.legs > 4},    {GoalCondition::LARGE_DOG, dog.scale.IsHigh()},
      {GoalCondition::SMALL_DOG, dog.scale.IsLow()},      {GoalCondition::FLAT_DOG, dog.height.IsLow()},
      {GoalCondition::TALL_DOG, dog.height.IsHigh()},     {GoalCondition::LONG_BODY, dog.length.IsHigh()},
      {GoalCondition::SHORT_BODY, dog.length.IsLow()},    {GoalCondition::TAIL, dog.tails > 0},
      {GoalCondition::MULTIPLE_TAILS, dog.tails > 1},     {GoalCondition::MULTIPLE_HEADS, dog.heads > 1},
      {GoalCondition::LONG_LEGS, dog.legLength.IsHigh()}, {GoalCondition::SMALL_HEAD, dog.headSize.IsLow()},
      {GoalCondition::BIG_HEAD, dog.headSize.IsHigh()},   {GoalCondition::WIDE_DOG, dog.width.IsHigh()},
  };
  std::vector<GoalCondition> reached;
  for (const auto& [goal, isReached] : tests)
    if (isReached) reached.push_back(goal);
  return reached;
}
