#pragma once
#include "dog/mind/behaviors/DogBehaviorBase.h"

/// A behaviour that is done to an object or to another dog. Towards a friend the tail wags meanwhile, towards an enemy
/// it is tucked.
class DogBehaviorTargeted : public DogBehaviorBase {
 public:
  bool IsTargeted() const override { return true; }
  Ref<Object> GetTarget() const override;
  DogBehaviorTargetedEnum GetTargetedEnum() const override;
  bool NeedsCancel() const override { return !GetTarget(); }
  void StartBehavior() override;

 private:
  void UpdateBehavior() override;
  void RunAction(DogAction action) override;
  void FinalizeAction(DogAction action, bool naturalFinish) override;
  void CleanUp(bool naturalFinish) override;
  bool DoAtOnceToTarget(DogAction action, Object& target);

  /// The dog means it: it is friendly to a friend or hostile to an enemy.
  bool IsHeartfelt(FeelingTowardsTarget feeling) const;

  mutable std::optional<DogBehaviorTargetedEnum> targetedEnum;  // looked up by the name
  bool requireTargetInMouth = false, updatedFace = false;
};

/// The same, marked as something that two dogs do together.
class DogBehaviorPaired : public DogBehaviorTargeted {
 public:
  bool IsPairedBehavior() const override { return true; }
};
