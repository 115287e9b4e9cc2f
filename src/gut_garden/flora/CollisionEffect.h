#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"

/// What a species is to the rules of the others. Those of type A shape a dog, B paint it, and C are weeds.
enum class FloraInteractionType { ALL, TYPE_A, TYPE_B, TYPE_C, TYPE_SPECIAL };

enum class GutFloraEffect { NOTHING, TURN_INTO_TARGET, DUPLICATE_SELF, BOOST_TARGET, KILL_TARGET, KILL_SELF };

/// What a flora may do when it bumps into another one.
struct CollisionEffect {
  float chanceToProcess = 0.05f;
  std::vector<FloraInteractionType> typesEffected{FloraInteractionType::ALL};
  std::vector<GutFloraEffect> effects;
  FIELDS(chanceToProcess, typesEffected, effects)

  /// Whether it acts this time.
  bool CheckCollision(FloraInteractionType collidingType, Random& random) const {
    return random.Chance(chanceToProcess) && (std::ranges::count(typesEffected, FloraInteractionType::ALL) ||
                                              std::ranges::count(typesEffected, collidingType));
  }
};
