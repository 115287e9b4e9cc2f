#pragma once
#include "engine/scene/Template.h"

class DogDenInterior;

/// What a chamber of a den is good for.
enum class ExpansionType { NEST, BEDROOM, RITUAL, NONE };

/// What changes when the interior of a den reaches one of its sizes.
struct ExpansionStageInfo {
  Ref<Object> mainObject;          // shows only during this stage
  Ref<Object> expansionTransform;  // where a dog digs to reach the next one
  Ref<Object> newNestTargetTransform, newBedroomTargetTransform, newRitualTargetTransform;
  Ref<Object> colliderToTurnOff;                     // the wall that was dug through
  Ref<Object> wallGeometry, floorCeilingCollisions;  // these come and stay
  int additionalCapacity = 0;
  bool finalExpansionForRoom = false;
  FIELDS(mainObject, expansionTransform, newNestTargetTransform, newBedroomTargetTransform, newRitualTargetTransform,
         colliderToTurnOff, wallGeometry, floorCeilingCollisions, additionalCapacity, finalExpansionForRoom)
};

/// The stages in which the interior of a den grows. One dog at a time digs the next one.
class DenExpansion : public Component {
 public:
  void ShowInitialExpansion() { SetExpansionStage(0); }
  void Expand(bool updateNavmesh);
  /// Or the last one that there is.
  void SetExpansionStage(int stage);
  int GetCurrentExpansionStage() const { return currentExpansionStage; }
  Ref<Object> GetCurrentExpansionTransform() const { return expansions[currentExpansionStage].expansionTransform; }
  /// None until a stage has brought one.
  Ref<Object> GetTarget(ExpansionType type) const;
  int GetAdditionalCapacity() const { return additionalCapacity; }

  void RegisterDog(uint64_t dogUID);
  void ClearDogRegistration() { registeredDog.reset(); }
  bool IsDogRegistered() const { return registeredDog.has_value(); }
  bool CanDogExpand() const { return HasNextStage() && !IsDogRegistered(); }

  Ref<DogDenInterior> GetAssociatedInterior() const;

 private:
  bool HasNextStage() const { return currentExpansionStage + 1 < int(expansions.size()); }

  std::vector<ExpansionStageInfo> expansions;
  int currentExpansionStage = -1;
  FIELDS(expansions, currentExpansionStage)

  Ref<Object> currentNestTransform, currentBedroomTransform, currentRitualTransform;
  int additionalCapacity = 0;
  std::optional<uint64_t> registeredDog;
};
