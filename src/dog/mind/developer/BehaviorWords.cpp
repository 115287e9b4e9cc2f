#include "dog/mind/developer/BehaviorWords.h"

#include "engine/base/Log.h"

template <class Names>
static Names NameAmong(const DogBehaviorBase& behavior, bool isOfKind, const char* kind) {
  if (!isOfKind)
    Log::Error(std::string("Attempting to grab a ") + kind + " enum for a non-" + kind +
               " behavior: " + behavior.Name());
  return isOfKind ? ValueOf<Names>(behavior.Name()).value_or(Names::NONE) : Names::NONE;
}

DogBehaviorRoomEnum GetRoomEnum(const DogBehaviorBase& behavior) {
  return NameAmong<DogBehaviorRoomEnum>(behavior, behavior.IsRoomBehavior(), "room");
}

DogBehaviorReserveEnum GetReserveEnum(const DogBehaviorBase& behavior) {
  return NameAmong<DogBehaviorReserveEnum>(behavior, behavior.IsReserveBehavior(), "reserve");
}

std::string KindOf(const DogBehaviorBase& behavior) {
  if (behavior.IsTargeted()) return "targeted " + NameOf(behavior.GetTargetedEnum());
  if (behavior.IsRoomBehavior()) return "room " + NameOf(GetRoomEnum(behavior));
  if (behavior.IsCreateBuildableObjectBehavior()) return "builds";
  return behavior.IsReserveBehavior() ? "reserve " + NameOf(GetReserveEnum(behavior)) : "";
}

const std::vector<std::string>& GetComparisonStrings() {
  static const std::vector<std::string> strings{"<", ">", "<=", ">=", "="};
  return strings;
}

std::string TextOf(const NeedCondition& condition) {
  char value[16];
  std::snprintf(value, sizeof value, "%g", double(condition.value));
  return NameOf(condition.need) + " " + GetComparisonStrings().at(size_t(condition.comparison)) + " " + value;
}
