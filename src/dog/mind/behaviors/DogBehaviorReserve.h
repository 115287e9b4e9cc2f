#pragma once
#include "dog/mind/behaviors/DogBehaviorBase.h"

/// A behaviour that uses a bed or a stable, which serves one dog at a time. The dog holds a reservation from start to
/// finish; whoever gets there first takes it.
class DogBehaviorReserve : public DogBehaviorBase {
 public:
  bool IsReserveBehavior() const override { return true; }
  bool NeedsCancel() const override;
  void StartBehavior() override;

 private:
  void RunAction(DogAction action) override;
  void FinalizeAction(DogAction action, bool naturalFinish) override;
  void CleanUp(bool naturalFinish) override;
};
