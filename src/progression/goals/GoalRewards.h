#pragma once

struct GoalObject;

/// Gives the player what a goal promises, if it is reached and he has not had that yet. Answers whether it did.
bool ClaimGoal(const GoalObject& goal);
