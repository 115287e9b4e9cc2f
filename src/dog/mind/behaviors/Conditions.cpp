#include "dog/mind/behaviors/Conditions.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/toys/SwitchedDevice.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/Hole.h"

static bool Refuse(const std::string& error) {
  Log::Error(error);
  return false;
}

bool NeedCondition::ConditionMet(const DoggyBrain& brain) const {
  const float present = brain.GetPercentageValueForNeed(need);
  switch (comparison) {
    case ComparisonOperator::LESS_THAN: return present < value;
    case ComparisonOperator::GREATER_THAN: return present > value;
    case ComparisonOperator::LESS_THAN_OR_EQUAL_TO: return present <= value;
    case ComparisonOperator::GREATER_THAN_OR_EQUAL_TO: return present >= value;
    case ComparisonOperator::EQUAL_TO: return present == value;
  }
  return Refuse("Invalid comparison operator.");
}

bool SerializableStartCondition::ConditionMet(DogAI& dog) const {
  using enum StartConditionType;
  const DoggyBrain& brain = dog.Brain();
  switch (type) {
    case REQUIREMENT_CONDITION: return dog.RequirementFilled(requirementType);
    case NEED_CONDITION: return needCondition.ConditionMet(brain);
    case SOCIAL_PERSONALITY_REQUIREMENT: return brain.personality.Is(socialRequirement);
    case ENERGY_PERSONALITY_REQUIREMENT: return brain.personality.Is(energyRequirement);
    case FOOD_PERSONALITY_REQUIREMENT: return brain.personality.Is(foodRequirement);
    case MISCHIEF_PERSONALITY_REQUIREMENT: return brain.personality.Is(mischiefRequirement);
    case LOUDNESS_PERSONALITY_REQUIREMENT: return brain.personality.Is(loudnessRequirement);
    case AGE_CONDITION: return brain.GetCurrentDogAge() == requiredAge;
    case CAN_BUILD_NEW_DEN_INTERIORS: return DenInteriorManager::CanBuildNewDenInteriors();
  }
  return Refuse("Invalid type: " + NameOf(type));
}

bool SerializableTargetCondition::ConditionMet(DogAI& dog, Object& target) const {
  using enum TargetConditionType;
  switch (type) {
    case REQUIREMENT_CONDITION:
      if (const Ref<DogAI> other = target.Get<DogAI>()) return other->RequirementFilled(requirementType);
      return Refuse("Attempting to run a requirement-based condition on a non-dog object. This makes no sense.");
    case NEED_CONDITION:
      if (const Ref<DoggyBrain> other = target.Get<DoggyBrain>()) return needCondition.ConditionMet(*other);
      return Refuse("Attempting to run a need-based condition on a non-dog object. This makes no sense.");
    case WITHIN_CURRENT_LOS: return dog.CanRaycastToObject(target);
    case AGE_CONDITION: {
      const Ref<DoggyBrain> other = target.Get<DoggyBrain>();
      return other && other->GetCurrentDogAge() == requiredAge;
    }
    case DEN_IS_EMPTY:
      if (const Ref<DogDen> den = target.Get<DogDen>()) return den->IsEmpty() && den->IsCompleted();
      return Refuse("Attempting to check if a den is empty, but the target of this behavior is not a den. " +
                    ObjectUtil::Describe(&target));
    case INSIDE_DEN: {
      const Ref<BoundingBoxComponent> box = target.Get<BoundingBoxComponent>();
      return (box && DenInteriorManager::GetUIDForDenBBCIsInsideOf(*box)) != requireNotInDen;
    }
    case DEVICE_IS_ON: {
      const Ref<SwitchedDevice> device = target.Get<SwitchedDevice>();
      return device && device->IsCurrentlyOn();
    }
    case HOLE_CONDITION: {
      const Ref<Hole> hole = target.Get<Hole>();
      return hole && hole->IsEmpty() == requireIsEmpty;
    }
  }
  return Refuse("Invalid type: " + NameOf(type));
}

void SerializableExitCondition::ResetCondition(Random& random) {
  currentTime = 0;
  if (type == ExitConditionType::RANDOM_TIME) time = random.Between(lowTime, highTime);
}

bool SerializableExitCondition::ConditionMet(DogAI& dog) const {
  using enum ExitConditionType;
  switch (type) {
    case TIME:
    case RANDOM_TIME: return currentTime >= time;
    case REQUIREMENT: return dog.RequirementFilled(requirementType);
    case NEED_CONDITION: return needCondition.ConditionMet(dog.Brain());
    case CUSTOM: return false;
  }
  return Refuse("Invalid type: " + NameOf(type));
}
