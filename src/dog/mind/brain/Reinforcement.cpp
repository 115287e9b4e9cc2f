#include "dog/mind/brain/Reinforcement.h"

std::optional<Reinforcement::Change> Reinforcement::Reinforce(const std::string& key, float value) {
  if (!propertyLockouts.try_emplace(key, propertyLockoutTimer).second) return {};
  float& score = keyToReinforcementDict[key];
  const float old = std::exchange(score, std::clamp(score + value, -maxReinforcementScore, maxReinforcementScore));
  return Change{PositionOf(old), PositionOf(score)};
}

void Reinforcement::PassTime(float seconds) {
  for (auto& [key, left] : propertyLockouts) left -= seconds;
  std::erase_if(propertyLockouts, [](const auto& lockout) { return lockout.second <= 0; });
}

float Reinforcement::MultiplierFor(const std::string& key, FeelingTowardsTarget feeling) const {
  const auto found = keyToReinforcementDict.find(key);
  if (found == keyToReinforcementDict.end()) return 0;
  const float multiplier = maxReinforcementMultiplier * found->second / maxReinforcementScore;
  return feeling == FeelingTowardsTarget::NEGATIVE ? -multiplier : multiplier;
}

float Reinforcement::MultiplierFor(const std::vector<std::string>& keys, FeelingTowardsTarget feeling) const {
  float sum = 0;
  for (const std::string& key : keys) sum += MultiplierFor(key, feeling);
  return keys.empty() ? 0 : sum / float(keys.size());
}

float Reinforcement::HighestScore() const {
  float highest = 0;
  for (const auto& [key, score] : keyToReinforcementDict) highest = std::max(highest, score);
  return highest;
}
