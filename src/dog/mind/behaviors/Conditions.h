#pragma once
#include "dog/mind/behaviors/Requirement.h"
#include "dog/mind/brain/DogAge.h"
#include "dog/mind/brain/Need.h"
#include "dog/mind/brain/PersonalityTypes.h"
#include "engine/base/Fields.h"

// When a behaviour may start, what it may be done to, and when it is over. Each condition names its type, and only the
// fields of that type count.

class DogAI;
class DoggyBrain;
class Random;

enum class ComparisonOperator { LESS_THAN, GREATER_THAN, LESS_THAN_OR_EQUAL_TO, GREATER_THAN_OR_EQUAL_TO, EQUAL_TO };

/// In data: ["Energy", "LESS_THAN", 0.5].
struct NeedCondition {
  Need need = Need::Hunger;
  ComparisonOperator comparison = ComparisonOperator::LESS_THAN;
  float value = 0;
  FIELDS(need, comparison, value)

  bool ConditionMet(const DoggyBrain& brain) const;
};

enum class StartConditionType {
  REQUIREMENT_CONDITION,
  NEED_CONDITION,
  SOCIAL_PERSONALITY_REQUIREMENT,
  ENERGY_PERSONALITY_REQUIREMENT,
  FOOD_PERSONALITY_REQUIREMENT,
  MISCHIEF_PERSONALITY_REQUIREMENT,
  AGE_CONDITION,
  CAN_BUILD_NEW_DEN_INTERIORS,
  LOUDNESS_PERSONALITY_REQUIREMENT
};

struct SerializableStartCondition {
  StartConditionType type{};
  Requirement requirementType{};
  NeedCondition needCondition;
  DogAge requiredAge{};
  SocialPersonalityType socialRequirement{};
  EnergyPersonalityType energyRequirement{};
  FoodPersonalityType foodRequirement{};
  MischiefPersonalityType mischiefRequirement{};
  LoudnessPersonalityType loudnessRequirement{};
  FIELDS(type, requirementType, needCondition, requiredAge, socialRequirement, energyRequirement, foodRequirement,
         mischiefRequirement, loudnessRequirement)

  bool ConditionMet(DogAI& dog) const;
};

enum class TargetConditionType {
  REQUIREMENT_CONDITION,
  NEED_CONDITION,
  WITHIN_CURRENT_LOS,
  AGE_CONDITION,
  DEN_IS_EMPTY,
  INSIDE_DEN,
  HOLE_CONDITION,
  DEVICE_IS_ON
};

struct SerializableTargetCondition {
  TargetConditionType type{};
  Requirement requirementType{};
  NeedCondition needCondition;
  DogAge requiredAge{};
  bool requireNotInDen = false;
  bool requireIsEmpty = true;  // of a hole
  FIELDS(type, requirementType, needCondition, requiredAge, requireNotInDen, requireIsEmpty)

  bool ConditionMet(DogAI& dog, Object& target) const;
};

/// CUSTOM is never met: something else has to end the behaviour.
enum class ExitConditionType { TIME, REQUIREMENT, CUSTOM, NEED_CONDITION, RANDOM_TIME };

struct SerializableExitCondition {
  ExitConditionType type{};
  float time = 1, lowTime = 0, highTime = 1;  // seconds
  Requirement requirementType{};
  NeedCondition needCondition;
  FIELDS(type, time, lowTime, highTime, requirementType, needCondition)

  void ResetCondition(Random& random);
  void UpdateCondition(float seconds) { currentTime += seconds; }
  bool ConditionMet(DogAI& dog) const;

  float currentTime = 0;
};
