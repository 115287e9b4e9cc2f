#include "home/dens/DenExpansion.h"

#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "home/dens/DogDenInterior.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DenExpansion)

static void SwitchAll(bool on, std::initializer_list<Ref<Object>> parts) {
  for (const Ref<Object>& part : parts)
    if (part) part->Activate(on);
}

void DenExpansion::SetExpansionStage(int stage) {
  for (const ExpansionStageInfo& info : expansions) {
    SwitchAll(false, {info.mainObject, info.wallGeometry, info.floorCeilingCollisions});
    SwitchAll(true, {info.colliderToTurnOff});
  }
  currentNestTransform = currentBedroomTransform = currentRitualTransform = nullptr;
  additionalCapacity = 0;
  currentExpansionStage = -1;
  while (HasNextStage() && currentExpansionStage < std::max(stage, 0)) Expand(false);
  Global<NavmeshHelper>()->Rebuild();
}

void DenExpansion::Expand(bool updateNavmesh) {
  if (!HasNextStage()) return Log::Error("Can't expand any futher.");
  if (currentExpansionStage >= 0) SwitchAll(false, {expansions[currentExpansionStage].mainObject});
  const ExpansionStageInfo& next = expansions[++currentExpansionStage];
  SwitchAll(false, {next.colliderToTurnOff});
  SwitchAll(true, {next.mainObject, next.wallGeometry, next.floorCeilingCollisions});
  object->Get<BoundingBoxComponent>()->ForceUpdateBoundingBox();
  additionalCapacity += next.additionalCapacity;
  if (next.newNestTargetTransform) currentNestTransform = next.newNestTargetTransform;
  if (next.newBedroomTargetTransform) currentBedroomTransform = next.newBedroomTargetTransform;
  if (next.newRitualTargetTransform) currentRitualTransform = next.newRitualTargetTransform;
  if (updateNavmesh) Global<NavmeshHelper>()->Rebuild();
  if (next.finalExpansionForRoom) GoalsController::SetGoalEvent(GoalCondition::FULLY_EXPANDED_DEN_ROOM, 1);
}

Ref<Object> DenExpansion::GetTarget(ExpansionType type) const {
  switch (type) {
    case ExpansionType::NEST: return currentNestTransform;
    case ExpansionType::BEDROOM: return currentBedroomTransform;
    case ExpansionType::RITUAL: return currentRitualTransform;
    default: return nullptr;
  }
}

void DenExpansion::RegisterDog(uint64_t dogUID) {
  if (registeredDog) Log::Error("Attempting to register a dog with this expansion but there's already one registered.");
  else registeredDog = dogUID;
}

Ref<DogDenInterior> DenExpansion::GetAssociatedInterior() const {
  return object->Get<DogDenInterior>();
}
