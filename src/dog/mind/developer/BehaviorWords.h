#pragma once
#include "dog/mind/behaviors/DogBehaviorBase.h"

// What developers are told about a behaviour.

/// The templates that take a dog to another room, and those that use a bed or a stable: none of these has a name here.
enum class DogBehaviorRoomEnum { NONE, EatFood_Failure, WalkToNewRoom };
enum class DogBehaviorReserveEnum { NONE };

/// NONE, and an error in the log, for a behaviour of another kind.
DogBehaviorRoomEnum GetRoomEnum(const DogBehaviorBase& behavior);
DogBehaviorReserveEnum GetReserveEnum(const DogBehaviorBase& behavior);

/// "room WalkToNewRoom", or "builds"; empty for one without a target.
std::string KindOf(const DogBehaviorBase& behavior);

/// A sign for each ComparisonOperator, in their order.
const std::vector<std::string>& GetComparisonStrings();
/// "Energy >= 0.97"
std::string TextOf(const NeedCondition& condition);
