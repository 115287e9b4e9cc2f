#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "dog/mind/behaviors/FeelingTowardsTarget.h"

/// What a dog has learned from praise and scolding: a score from -10 to 10 for each key. A key is the name of a
/// behaviour, or a property of objects: their kind, their item, or which dog they are.
class Reinforcement {
 public:
  std::map<std::string, float> keyToReinforcementDict;

  /// Where a score stood and stands, from 0 (the worst) to 1.
  struct Change {
    float oldPosition, newPosition;
  };
  /// Nothing happens to a key that was reinforced within the last seconds.
  std::optional<Change> Reinforce(const std::string& key, float value);
  void PassTime(float seconds);

  /// From -0.95 to 0.95. Who means ill towards a thing prefers those that it was scolded for.
  float MultiplierFor(const std::string& key, FeelingTowardsTarget feeling) const;
  /// The mean of theirs.
  float MultiplierFor(const std::vector<std::string>& keys, FeelingTowardsTarget feeling) const;
  /// At least 0.
  float HighestScore() const;
  static float PositionOf(float score) { return (score + maxReinforcementScore) / (2 * maxReinforcementScore); }

 private:
  static constexpr float maxReinforcementScore = 10, maxReinforcementMultiplier = 0.95f, propertyLockoutTimer = 5;
  std::map<std::string, float> propertyLockouts;  // seconds left
};
